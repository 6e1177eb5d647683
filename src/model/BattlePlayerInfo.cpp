#include "model/BattlePlayerInfo.h"

#include "config/Tables.h"

namespace kelvara {

int32_t BattlePlayerInfo::calcPower() const {
  int32_t power = tables().getStrategyPower(strategy);
  for (const Card& card : cards) power += tables().getCardPower(card);
  return power;
}

}  // namespace kelvara
