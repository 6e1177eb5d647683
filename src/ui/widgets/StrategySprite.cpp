#include "ui/widgets/StrategySprite.h"

#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

struct StrategyLook {
  const char* ground;
  Point icon, level, levelAnchor;
};
constexpr StrategyLook kPanel{"UI/Strategy/img_bingfaBak.png", {70, 70}, {270, 105}, {0, 0.5f}};
constexpr StrategyLook kIcon{"UI/Strategy/img_sttBg.png", {52, 52}, {9, 5}, {0, 0}};

}  // namespace

bool StrategySprite::init(const Strategy& strategy, int style) {
  strategy_ = strategy;
  selectMarkKeepsSize_ = false;
  const StrategyLook& look = style == Panel ? kPanel : kIcon;
  Sprite* ground = sprite(look.ground);
  setContentSize(ground->contentSize());
  attach(this, ground, middleOf(this));
  const std::string icon = fmt::format("UI/Strategy/icn_stt{}.png", strategy.id);
  attach(ground, spriteOr(icon, "UI/Icon/icn_treasure.png"), look.icon);
  if (strategy.id != 0)
    attach(this, iconLabel(fmt::format("Lv. {}", strategy.level), 20), look.level)
        ->setAnchorPoint(look.levelAnchor);
  return true;
}

void StrategySprite::setStrategyEnabled(bool enabled, int32_t reason) {
  setVeiled(!enabled, kLockBarFile, {10, -10});
  if (enabled) return detach(lockTag_);
  if (hasStatusMark()) return;
  const int32_t code = DisableReason::codeOf(reason);
  if (code == DisableReason::SlotLocked) showSlotLock(DisableReason::numberOf(reason));
  if (code == DisableReason::InBattle) showInDeck(true);
}

void StrategySprite::showSlotLock(int32_t level) {
  Node* holder = Node::create();
  attach(holder, iconLabel(str("SLOT_UNLOCK_LEVEL", level), 24, {204, 204, 204}), {-15, 8})
      ->setAnchorPoint(0.5f, 0);
  setStatusMark(holder, {22, -30});
  if (!lockTag_) lockTag_ = attach(this, sprite("UI/Scene/tag_msnLck.png"), {520, 70});
}

}  // namespace kelvara
