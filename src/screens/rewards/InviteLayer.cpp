#include "screens/rewards/InviteLayer.h"

#include "model/Player.h"
#include "net/messages/InviteMessages.h"
#include "screens/rewards/InvitePages.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Share };

constexpr Element kShare = cornerButton(Share, "SHARE_INVITE").size({160, 63});
constexpr const char* kTabLook = "UI/BonusMenu/btn_invite";

}  // namespace

bool InviteLayer::init() {
  addPage(make<InviteLevelLayer>(), "TLT_INVITE_LEVEL", kTabLook);
  addPage(make<InviteCodeLayer>(), "TLT_INVITE_KEY", kTabLook);
  if (client().login.restrictedMode) return true;
  elements_.build(this, kShare);
  elements_.onClick(Share, [] { UICommon::showShareLayer(str("SHARE_INVITE_CONTENT")); });
  return true;
}

void InviteLayer::onEnter() {
  TabbedLayer::onEnter();
  send(MessageInviteInfo{}, this, [this](auto& reply) {
    role().invite = reply.invite;
    setPage(0);
  });
}

}  // namespace kelvara
