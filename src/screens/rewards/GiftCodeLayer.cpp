#include "screens/rewards/GiftCodeLayer.h"

#include "net/messages/InviteMessages.h"
#include "ui/kit/Send.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

namespace {

enum Id { Code, Confirm, Cancel };

constexpr auto kPopup =
    panel("UI/Common/img_cmnBgS.png", kCentre)
        .holding(title("tlt_gift_code", {255, 245}), confirmPair(Confirm, Cancel, 60),
                 editBox(Code, "UI/Common/input_bg.png", {255, 170}, {287, 48}, "GIFT_CODE_TIP")
                     .anchor({0.5f, 1})
                     .textSize(28)
                     .colour({28, 0, 0})
                     .maxLength(50));

}  // namespace

bool GiftCodeLayer::init() {
  if (!ModalLayer::init(kPopup, touch::kPicker)) return false;
  elements_.onClick(Confirm, [this] { onClickConfirm(); });
  elements_.onClick(Cancel, [this] { removeFromParent(); });
  return true;
}

void GiftCodeLayer::onClickConfirm() {
  const std::string code = elements_.text(Code);
  if (code.empty()) return;
  const auto grant = [](auto& reply) { Overlays::grantRewards(reply.base, reply.rewards); };
  send(MessageGiftCode{code}, this, on<MessageReturnGiftCode>(grant),
       on<MessageReturnReceiveInviteLevelReward>(grant));
}

}  // namespace kelvara
