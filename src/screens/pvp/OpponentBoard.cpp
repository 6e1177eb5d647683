#include "screens/pvp/OpponentBoard.h"

#include "engine/Action.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "screens/Openers.h"
#include "screens/rankings/PaperPage.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

enum Id { Ground, Head, Level, Name, Figure, Fight };

constexpr int kMostCards = 3;
constexpr float kMiddle = 320, kCardStep = 192.5f;

constexpr auto opponentCard(float x) {
  return button(Ground, "", {x, 347.5f})
      .look("UI/ActivityMenu/tag_Bg_ranking.png")
      .holding(group(Head, {40, 180}), text(Level, 20, {110, 180}),
               text(Name, 20, {90, 150}).font("").fit({165, 0}),
               text(Figure, 20, {35, 95}).anchor({0, 0}),
               button(Fight, "CHALLENGE", {92.5f, 50})
                   .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png")
                   .textSize(24)
                   .spends());
}

}  // namespace

void showDefenceDot(Node* dot, bool isDeckEmpty) {
  dot->setVisible(isDeckEmpty);
  if (!isDeckEmpty) return;
  dot->stopAllActions();
  dot->runAction(Repeat::create(Sequence::create(FadeOut::create(0.5f), FadeIn::create(0.5f)), 3));
}

bool OpponentBoard::init(Style style, std::function<void(int)> onFight) {
  style_ = style;
  onFight_ = std::move(onFight);
  return true;
}

void OpponentBoard::onExit() {
  closeLineup();
  clear();
  Node::onExit();
}

void OpponentBoard::show(const std::vector<BattlePlayerInfo>& opponents, const Standing& standing,
                         bool mayFight) {
  clear();
  const int count = std::min(static_cast<int>(opponents.size()), kMostCards);
  const float middleCard = static_cast<float>((style_.centred ? count : kMostCards) - 1) / 2;
  for (int i = 0; i < count; ++i) {
    const BattlePlayerInfo& opponent = opponents[i];
    // From here on the ids mean this card's elements.
    cards_.build(this, opponentCard(kMiddle + (static_cast<float>(i) - middleCard) * kCardStep));
    cards_.put(Head, playerHead(opponent.icon));
    cards_.setText(Level, str("PVP_OPPO_LEVEL", opponent.level));
    cards_.setText(Name, opponent.name);
    cards_.setText(Figure, standing(i));
    cards_.setEnabled(Fight, mayFight);
    cards_.onClick(Fight, [this, i] { onFight_(i); });
    cards_.setEnabled(Ground, style_.opensLineups);
    cards_.onClick(Ground, [this, opponent] {
      lineup_.open(parent(), openers::lineup(opponent), kArenaPopupZ);
    });
  }
}

bool challenge(int32_t battleType, int opponent, int32_t ppCost) {
  if (player().pp < ppCost) {
    UICommon::showMessageError("E_NOT_ENOUGH_PP"_code);
    return false;
  }
  client().battle.opponent = opponent;
  startBattle(battleType);
  return true;
}

}  // namespace kelvara
