#include "screens/battle/CardBattlePlayerInfoPanel.h"

#include <fmt/format.h>

#include "ui/kit/CProgressToNoRepeat.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

enum Id { Head, Level, Name, Bar, Number };

constexpr Colour kTextShadow{81, 40, 20};
constexpr float kBarSeconds = 0.3f;

constexpr auto panelTable(float rise, float levelRoom) {
  return table(group(Head, {-90, 0}).scale(0.5f).z(-1),
               picture("UI/BattleMenu/img_btlHpBarBg.png", {60, rise - 35}),
               text(Level, 24, {-60, 35}).fit({levelRoom, 0}).shadow(kTextShadow),
               text(Name, 24, {40, rise}).fit({135, 36}).align(AlignX::Centre).shadow(kTextShadow),
               group(Bar, {70, rise - 42}), group(Number, {70, rise - 30}));
}
// In the upper panel, the level shares its line with the name.
constexpr auto kLower = panelTable(0, 160), kUpper = panelTable(40, 66);

}  // namespace

bool CardBattlePlayerInfoPanel::init(bool upper) {
  elements_.build(this, upper ? kUpper : kLower);

  bar_ = ProgressTimer::create(sprite("UI/BattleMenu/img_btlHpBar.png"));
  bar_->setMidpoint({0, 0});
  bar_->setChangeRate({1, 0});
  bar_->setPercentage(100);
  elements_.put(Bar, bar_);

  number_ = CLabelNumberHP::create("fonts/number.fnt");
  number_->setAnchorPoint(0.5f, 0.5f);
  number_->setScale(0.4f);
  number_->useChangeEffect(this, {0, 0});
  elements_.put(Number, number_);

  setVisible(false);
  return true;
}

void CardBattlePlayerInfoPanel::setPlayerInfo(const BattlePlayerInfo& player) {
  elements_.setText(Name, player.name);
  elements_.setText(Level, fmt::format("LV.{}", player.level));
  number_->setNumber(player.hp, true, true);
  maxHp_ = hp_ = player.hp;
  if (CardSprite* head = CardSprite::create(player.icon)) {
    head->setCardSpriteType(CardSprite::Head);
    head->setShowSmallBorder(false, true);
    head->setTouchEnabled(false);
    elements_.put(Head, head);
  }
  setVisible(true);
}

void CardBattlePlayerInfoPanel::updateHP(int32_t hp) {
  number_->setNumber(hp, false, false);
  if (maxHp_ <= 0 || hp == hp_) return;
  hp_ = hp;
  bar_->runAction(CProgressToNoRepeat::create(kBarSeconds, 100.0f * hp / maxHp_));
}

}  // namespace kelvara
