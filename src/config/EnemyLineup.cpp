#include "config/EnemyLineup.h"

namespace kelvara {

namespace {

constexpr size_t kShownCards = 8;

Card shownCardOf(const CardLevelInfo& card) {
  if (card.kind == CardLevelInfo::RandomCard) return makeCard(kUnknownCard, 1, 1);
  Card shown = makeCard(card.id, card.level, card.star);
  shown.inscription =
      card.kind == CardLevelInfo::RandomInscription ? kUnknownInscription : card.ins;
  return shown;
}

}  // namespace

BattlePlayerInfo lineupOf(const LevelEnemy& enemy) {
  BattlePlayerInfo side{.name = enemy.name,
                        .level = enemy.level,
                        .icon = enemy.icon,
                        .hp = enemy.HP,
                        .strategyStartTurn = enemy.AI,
                        .strategy = {.id = enemy.StrategyID, .level = enemy.StrategyLevel}};
  for (const CardLevelInfo& card : enemy.battle.cards)
    if (side.cards.size() < kShownCards) side.cards.push_back(shownCardOf(card));
  return side;
}

}  // namespace kelvara
