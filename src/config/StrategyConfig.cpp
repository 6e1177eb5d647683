#include "config/StrategyConfig.h"

#include "base/Format.h"
#include "base/Lookup.h"
#include "config/ConfigManager.h"
#include "config/Growth.h"
#include "config/XmlTable.h"
#include "model/Items.h"

namespace kelvara {

void StrategyConfig::read(const XmlElement& row) {
  row("Name", name, "Description", description, "ID", id, "Prototype", prototype, "Pre", cooldown,
      "Rare", rarity, "piece", piece, "exp", exp, "gold", gold, "growexp", growType, "PrePL",
      cooldownPerLevel, "SkillID", skillId, "param", param);
  skillValueSlot = row.number("spi") - 1;
}

void ConfigManager::loadStrategyConfig(std::string_view path) {
  refill(tables_.strategies, XmlFile(path).children("Strategy"));
}

void ConfigManager::loadNumberConfig(std::string_view path) {
  refill(tables_.numbers, XmlFile(path).children("GrowType"), "type", replaceWithLast,
         listOf("Level", "Value"));
}

void ConfigManager::loadStrategyExpConfig(std::string_view path) {
  refill(tables_.strategyExp, XmlFile(path).children("GrowType"), "type", replaceWithLast,
         listOf("Level", "exp"));
}

const StrategyConfig* ConfigManager::getStrategyConfig(int32_t id) const {
  return findAt(tables_.strategies, int64_t{id} - 1);
}

std::string ConfigManager::getStrategyDescription(const StrategyConfig& config,
                                                  int32_t level) const {
  return printfText(config.description, getStrategyParam(config.param, level));
}

int32_t ConfigManager::getStrategyParam(int32_t growType, int32_t level) const {
  return level >= 1 ? getStrategyNumber(growType, level - 1) : 0;
}

int32_t ConfigManager::getStrategyNumber(int32_t growType, int32_t index) const {
  return valueOr(findAt(tables_.numbers, growType, index));
}

int32_t ConfigManager::getStrategyPower(const Strategy& strategy) const {
  const StrategyConfig* config = getStrategyConfig(strategy.id);
  return config ? (strategy.level * 20 + 200) * (config->rarity + 1) : 0;
}

int64_t ConfigManager::getStrategySortId(const Strategy& strategy) const {
  const StrategyConfig* config = getStrategyConfig(strategy.id);
  if (!config) return 0;
  return int64_t{400'000'000} * config->rarity + int64_t{4'000'000} * (99 - strategy.id);
}

int32_t ConfigManager::getStrategyExp(int32_t growType, int32_t level) const {
  return growthAt(tables_.strategyExp, growType, level);
}

int32_t ConfigManager::getStrategySupplyExp(int32_t id, int32_t level) const {
  const StrategyConfig* config = getStrategyConfig(id);
  if (!config) return 0;
  return config->exp +
         halfOf(growthTo(tables_.strategyExp, config->growType, level, std::identity{}));
}

}  // namespace kelvara
