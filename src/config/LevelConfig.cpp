#include "config/LevelConfig.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/ConfigManager.h"
#include "config/XmlTable.h"

namespace kelvara {

void BagConfig::read(const XmlElement& row) {
  const std::string type = row.text("costtype");
  costType = type == "gold" ? 0 : type == "ticket" ? 2 : 1;
  row("max", max, "cost", cost);
}

void VipConfig::read(const XmlElement& row) {
  row("level", level, "limit", limit, "speed", speed, "apmax", apMax, "ppmax", ppMax, "expadd",
      expAdd, "head", head, "aprectime", apRecTime, "scenereset", sceneReset, "towerreset",
      towerReset, "smashreset", smashReset, "smashrefresh", smashRefresh, "slotrefresh",
      slotRefresh, "exchangerefresh", exchangeRefresh, "bag", bag, "contribute", contribute,
      "eventchance", eventChance, "bless10", bless10, "onekey", oneKey, "pvprefresh", pvpRefresh,
      "rogdeck", rogDeck);
  fill(texts, row.children("DescText"), "text");
}

void ConfigManager::loadBagConfig(std::string_view path) {
  refill(tables_.bagSteps, XmlFile(path).children("Bag"));
}

void ConfigManager::loadRoleExp(std::string_view path) {
  refill(tables_.roleLevels, XmlFile(path).children("Level"));
}

void ConfigManager::loadVipConfig(std::string_view path) {
  refill(tables_.vipLevels, XmlFile(path).children("VipReward"), "level", keepFirst);
}

bool ConfigManager::getBagConfig(int32_t bagSize, BagConfig& out) const {
  for (const BagConfig& step : tables_.bagSteps) {
    if (step.max <= bagSize) continue;
    out = step;
    return true;
  }
  return false;
}

const RoleExpConfig* ConfigManager::getRoleExp(int32_t level) const {
  static const RoleExpConfig nothing;
  if (tables_.roleLevels.empty()) return &nothing;
  return &tables_.roleLevels[std::clamp(level, 0, getRoleMaxLevel() - 1)];
}

const VipConfig& ConfigManager::getVipConfig(int32_t level) const {
  static const VipConfig kNone;
  if (tables_.vipLevels.empty()) return kNone;
  const auto above = tables_.vipLevels.upper_bound(level);
  return (above == tables_.vipLevels.begin() ? above : std::prev(above))->second;
}

int32_t ConfigManager::getVipLevel(int32_t amount) const {
  int32_t reached = 0;
  for (const auto& [level, config] : tables_.vipLevels)
    if (config.limit <= amount) reached = level;
  return reached;
}

}  // namespace kelvara
