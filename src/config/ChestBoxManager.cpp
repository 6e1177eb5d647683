#include "config/ChestBoxManager.h"

#include "base/Lookup.h"
#include "config/XmlTable.h"

namespace kelvara {

void ChestBoxManager::load(std::string_view path) {
  refill(chests_, XmlFile(path).children("ChestBoxs"), "type", keepFirst,
         [](GeneralRewards& rewards, const XmlElement& row) { rewards.load(row); });
}

GeneralRewards ChestBoxManager::getChestBoxContent(int32_t type) const {
  return valueOr(findIn(chests_, type));
}

GeneralRewards ChestBoxManager::getChestBoxResult(int32_t type, int32_t index) const {
  const GeneralRewards rewards = getChestBoxContent(type);
  if (index < 0 || index >= rewards.rewardCount()) return {};
  return {{rewards.getReward(index)}};
}

}  // namespace kelvara
