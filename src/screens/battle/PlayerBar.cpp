#include "screens/battle/PlayerBar.h"

#include <algorithm>

#include "engine/Action.h"
#include "ui/widgets/EffectSprites.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

enum Id { Bar, Panel, Icon, Cooldown, Clock, PlayerAnchor, CastAnchor, Glow, HeroAnchor };

constexpr int kAnchorZ = 50;

/// `rise` lifts the content: the upper bar's picture is upside down.
constexpr auto barTable(Point outside, float rise) {
  return picture("UI/BattleMenu/btl_btlInfBg.png", outside)
      .id(Bar)
      .z(2)
      .holding(group(Panel, {150, 65 + rise}), group(Icon, {572, 65 + rise}).z(10),
               group(Clock, {607, 190 + rise}).scale(1.2f).z(11),
               title(Cooldown, {577, 95 + rise}).font("fonts/number1.fnt").z(11));
}

constexpr auto anchorTable(Point player, Point glow) {
  return table(group(PlayerAnchor, player).scale(0.6f).z(kAnchorZ),
               group(CastAnchor, {}).z(kAnchorZ), group(Glow, glow).z(kAnchorZ),
               group(HeroAnchor, {}).z(kAnchorZ));
}

struct Layout {
  decltype(barTable({}, 0)) bar;
  Point shown;
  decltype(anchorTable({}, {})) anchors;
};

constexpr Layout kLower{barTable({320, 4}, 0), {320, 143}, anchorTable({200, 65}, {572, 137})};
constexpr Layout kUpper{barTable({320, 1030}, 9), {320, 891}, anchorTable({200, 890}, {572, 894})};

const Layout& layoutOf(bool upper) { return upper ? kUpper : kLower; }

}  // namespace

PlayerBar::PlayerBar(Node& root, Node& field, bool upper)
    : upper_(upper),
      panel_(make<CardBattlePlayerInfoPanel>(upper)),
      sandClock_(SceneLibrary().read("ccbPic/ccbi/eft_icn_hrg.ccbi")) {
  elements_.build(&field, layoutOf(upper).bar);
  elements_.build(&root, layoutOf(upper).anchors);
  elements_.get<Sprite>(Bar)->setFlipY(upper);
  elements_.put(Panel, panel_);
  elements_.put(Clock, sandClock_);
  sandClock_->setVisible(false);
  sandClock_->setCompleteListener([this](std::string_view) { endStrategySandClockEffect(); });
}

void PlayerBar::setPlayer(const BattlePlayerInfo& info, const BattlePlayer& side,
                          StrategyTapped tapped) {
  side_ = &side;
  panel_->setPlayerInfo(info);
  if (info.strategy.id <= 0) return;
  StrategySprite* icon = StrategySprite::create(info.strategy, StrategySprite::Icon);
  if (tapped) icon->onClick([tapped, strategy = info.strategy] { tapped(strategy); });
  elements_.put(Icon, icon);
  elements_.setText(Cooldown, "0");
  elements_.setVisible(Cooldown, false);
}

void PlayerBar::slideIn() {
  elements_[Bar]->runAction(MoveTo::create(0.2f, layoutOf(upper_).shown));
}

void PlayerBar::startStrategySandClockEffect() { sandClock_->play(); }

void PlayerBar::endStrategySandClockEffect() {
  if (!side_ || !side_->strategy) return;
  elements_.setText(Cooldown, std::max(side_->strategy->getCD(), 0));
  elements_.setVisible(Cooldown, true);
  sandClock_->setVisible(true);
}

void PlayerBar::startGlow() {
  Sprite* glow = createAnimationEffectByPlist("strategyActive", 17, 0.04f, true, false);
  glow->setBlend(Blend::Additive);
  glow->setScale(3);
  elements_.put(Glow, glow);
}

void PlayerBar::endGlow() { elements_.put(Glow, nullptr); }

Node* PlayerBar::playerAnchor() const { return elements_[PlayerAnchor]; }
Node* PlayerBar::strategyCastAnchor() const { return elements_[CastAnchor]; }
Node* PlayerBar::heroCastAnchor() const { return elements_[HeroAnchor]; }

}  // namespace kelvara
