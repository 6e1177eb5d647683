#include "battle/VictoryCheck.h"

#include <algorithm>

#include "battle/BattleLogic.h"
#include "config/StrategyConfig.h"

namespace kelvara {

bool checkVictoryCondition(const VictoryCondition& condition, const BattleLogic& battle) {
  const BattlePlayer& down = *battle.getPlayerDown();
  const BattlePlayer& up = *battle.getPlayerUp();
  const int32_t value = condition.value;
  const auto hasCard = [&](const CardList& cards) {
    return std::ranges::any_of(cards, [&](const BattleCard* card) { return card->id == value; });
  };
  const auto cardsOf = [&](int32_t country) {
    return std::ranges::count(down.ownCards, country,
                              [](const BattleCard* card) { return card->country; });
  };
  switch (condition.type) {
    case VictoryCondition::EnemyCardsGone:
      return up.isCardsEmpty();
    case VictoryCondition::OwnDeadAtMost:
      return down.getDiedCardAmount() <= value;
    case VictoryCondition::EnemyPlayerDead:
      return up.getPlayerHP() <= 0;
    case VictoryCondition::OwnHpAtLeast:
      return down.getPlayerHPPercent() >= static_cast<float>(value) / 100.0f;
    case VictoryCondition::RoundsAtMost:
      return (battle.getCurrentTurn() + 1) / 2 <= value;
    case VictoryCondition::EnemyCardDead:
      return hasCard(up.tombCards);
    case VictoryCondition::OwnCardAlive:
      return !hasCard(down.tombCards);
    case VictoryCondition::StrategyIs:
      return (down.strategy ? down.strategy->config->id : 0) == value;
    case VictoryCondition::WeiCards:
      return cardsOf(0) >= value;
    case VictoryCondition::ShuCards:
      return cardsOf(1) >= value;
    case VictoryCondition::WuCards:
      return cardsOf(2) >= value;
    case VictoryCondition::QunCards:
      return cardsOf(3) >= value;
    case VictoryCondition::FemaleCards:
      return std::ranges::count_if(down.ownCards, &BattleCard::isFemale) >= value;
    case VictoryCondition::CardsAtMost:
      return std::ssize(down.ownCards) <= value;
  }
  return false;
}

}  // namespace kelvara
