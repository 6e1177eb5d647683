#include "model/BattlePlayerInfo.h"

#include "config/ConfigManager.h"

namespace kelvara {

int32_t BattlePlayerInfo::calcPower() const {
  const ConfigManager& config = ConfigManager::instance();
  int32_t power = config.getStrategyPower(strategy);
  for (const Card& card : cards) power += config.getCardPower(card);
  return power;
}

}  // namespace kelvara
