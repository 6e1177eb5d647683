#pragma once

#include "screens/guild/GuildPage.h"

namespace kelvara {

/// The guild's card, its notice and its declaration, and the buttons to the other pages.
class GuildInfoLayer : public GuildPage {
 public:
  using TextCallback = std::function<void(const std::string&)>;
  /// A button without a callback does nothing.
  struct Callbacks {
    std::function<void(GuildPage::Id)> onPage;
    std::function<void(int32_t cardId)> onFlag;
    TextCallback onNotice, onDecl;
    std::function<void()> onExit, onRename;
  };
  /// One of the two texts that officers write.
  struct Writing;

  bool init();
  void onEnter() override;
  void layout() override;

  void setCallbacks(Callbacks callbacks) { callbacks_ = std::move(callbacks); }

 private:
  void showStored(const Writing& writing);
  void showOffice(bool isOfficer);
  void onBtnFlag();
  void onEdited(const Writing& writing);
  void onBtnSend(const Writing& writing);

  Callbacks callbacks_;
  PopupSlot<Node> picker_;
};

}  // namespace kelvara
