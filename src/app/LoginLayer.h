#pragma once

#include <string>

#include "app/AccountDialog.h"
#include "app/ServerChoice.h"
#include "net/messages/AccountMessages.h"
#include "ui/kit/PopupSlot.h"

namespace kelvara {

/// Logs the player in: through the channel's kit, with a remembered account, as the guest of this
/// device, or with a name and a password. Then, perhaps after the binding of a guest or the check
/// of the player's identity, it leads into the game.
class LoginLayer : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;
  /// A touch that no button took closes the lists.
  bool onTouchBegan(const Touch&) override;

  /// The channel's kit has logged the player in.
  void opsLogin(const std::string& uid, const std::string& token);

 private:
  void readSlots();
  void showAccountPanel();
  void chooseServer(const Server& server);
  void onBtnSelectServer();
  /// Those of the servers and of the accounts.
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

  Elements entry_;  // what stands in the slots
  // Nodes of the scene file, while the screen is on stage.
  Node *accountSlot_ = nullptr, *serverSlot_ = nullptr, *enterSlot_ = nullptr;
  PopupSlot<Node> graph_, serverLine_, serverList_, popup_;
  PopupSlot<AccountDialog> dialog_;
  bool binds_ = false;  // a registration gives the guest a name
};

}  // namespace kelvara
