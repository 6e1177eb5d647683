#include "screens/deck/LineupLayer.h"

#include "model/Player.h"
#include "screens/Openers.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "screens/deck/DeckView.h"
#include "ui/kit/Furniture.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/DetailPopup.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

enum Id { Close, Name, Cards, StrategyPlace, StrategyName };

constexpr int kBand = -701;

constexpr auto kLineup =
    table(panel("UI/Common/img_cmnBg.png", kCentre)
              .holding(sideFrames(719), titleBar("tlt_lineup", {320, 658}),
                       button(Close, "COMMON_CLOSE", {22, 625})
                           .look("UI/Common/btn_l.png")
                           .anchor({0, 0})
                           .textSize(28)),
          picture("UI/ActivityMenu/img_titleBg419X46.png", {320, 715})
              .holding(text(Name, 24, {210, 23}).font("")),
          frame(kBoxFile, {320, 495}, {550, 395}).id(Cards),
          frame(kBoxFile, {320, 218}, {180, 153})
              .holding(picture(kStrategyPlateFile, {90, 20}), group(StrategyPlace, {90, 92}),
                       strategyName(StrategyName, {90, 20})));

constexpr Point placeOf(int slot) {
  const int column = slot % 4, row = slot / 4;
  return {75 + 133 * static_cast<float>(column), 292 - 190 * static_cast<float>(row)};
}

}  // namespace

bool LineupLayer::init(std::optional<BattlePlayerInfo> lineup) {
  lineup_ = std::move(lineup);
  ModalLayer::init(kLineup, kBand);
  elements_.onClick(Close, [this] { onMask(); });
  return true;
}

void LineupLayer::onEnter() {
  ModalLayer::onEnter();
  const BattlePlayerInfo& lineup = lineup_ ? *lineup_ : client().enemyLineup;
  elements_.setText(Name, lineup.name);
  showCards(lineup.cards);
  showStrategy(lineup.strategy);
}

void LineupLayer::onExit() {
  detail_.close();
  elements_[Cards]->removeAllChildren();
  ModalLayer::onExit();
}

void LineupLayer::onMask() {
  if (close_) close_();
}

void LineupLayer::showCards(const std::vector<Card>& cards) {
  int slot = 0;
  for (const Card& card : cards) {
    CardSprite* widget = CardSprite::create(card, false);
    widget->setPosition(placeOf(slot++));
    widget->setScale(kSlotScale);
    widget->setTouchPriority(kBand);
    widget->onClick([this, card] {
      detail_.open(this, openers::cardDetail(card, dropGoto_), DetailPopup::kZ);
    });
    elements_[Cards]->addChild(widget);
  }
  for (; slot < kDeckSlots; ++slot)
    Elements().build(elements_[Cards], picture(kSlotFile, placeOf(slot)));
}

void LineupLayer::showStrategy(const Strategy& strategy) {
  StrategySprite* widget = StrategySprite::create(strategy, StrategySprite::Icon);
  widget->setTouchPriority(kBand);
  widget->onClick([this, strategy] { detail_.open(this, make<StrategyDetailLayer>(strategy)); });
  elements_.put(StrategyPlace, widget);
  elements_.setText(StrategyName, nameOf(strategy));
}

}  // namespace kelvara
