#pragma once

#include <string>

#include "app/AccountDialog.h"
#include "app/ServerChoice.h"
#include "net/messages/AccountMessages.h"
#include "ui/kit/PopupSlot.h"

namespace kelvara {

/// Logs the player in: through the channel's SDK, with a remembered account, as the guest of this
/// device, or with a name and a password. Then it enters the game, if need be after binding the
/// guest account or checking the player's identity.
class LoginLayer : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;
  /// A touch that no button took closes the lists.
  bool onTouchBegan(const Touch&) override;

  /// Called when the channel's SDK has logged the player in.
  void opsLogin(const std::string& uid, const std::string& token);

 private:
  void readSlots();
  void showAccountPanel();
  void chooseServer(const Server& server);
  void onBtnSelectServer();
  /// The lists of servers and of accounts.
  void closeLists();
  void showDialog(AccountDialog::Kind kind);
  void onShowRegister();

  void onLoginDirect();
  void logIn(MessageLogin request);
  void registerAccount(const Account& account);
  void onWebLogin(const MessageReturnLogin& reply);
  void onWebRegister(const MessageReturnCreateAccount& reply);
  void askToBind(const char* key);
  void antiAddictionQuery(int32_t accountId);
  void showAntiAddiction();
  void enterGame();

  Elements entry_;  // the contents of the slots
  // Nodes of the scene file, while the screen is on stage.
  Node *accountSlot_ = nullptr, *serverSlot_ = nullptr, *enterSlot_ = nullptr;
  PopupSlot<Node> graph_, serverLine_, serverList_, popup_;
  PopupSlot<AccountDialog> dialog_;
  bool binds_ = false;  // registering keeps the guest's role
};

}  // namespace kelvara
