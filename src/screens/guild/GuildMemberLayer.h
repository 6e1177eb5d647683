#pragma once

#include "screens/guild/GuildPage.h"
#include "screens/guild/OfficePopupLayer.h"

namespace kelvara {

/// The members by office, and what the player can do about each.
class GuildMemberLayer : public GuildPage {
 public:
  bool init();
  void onEnter() override;
  /// Sorts `GuildManager`'s own list in place.
  void layout() override;

  void setOnOfficeCallback(OfficePopupLayer::OfficeCallback callback) {
    onOffice_ = std::move(callback);
  }
  void setOnKickCallback(OfficePopupLayer::KickCallback callback) { onKick_ = std::move(callback); }

 private:
  void setGuildMember(Elements& row, const Guild& guild, const GuildMember& member);
  void onSignalOffice(int32_t roleId);

  OfficePopupLayer::OfficeCallback onOffice_;
  OfficePopupLayer::KickCallback onKick_;
  PopupSlot<OfficePopupLayer> popup_;
};

}  // namespace kelvara
