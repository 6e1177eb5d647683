#include "config/SkillConfig.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "base/Lookup.h"
#include "base/StringEx.h"
#include "config/ConfigManager.h"
#include "config/XmlTable.h"

namespace kelvara {

bool SkillCondition::initData(int32_t kind, int32_t value) {
  if (kind < SpecialCard || kind > Rarity2 || value <= 0) return false;
  this->kind = kind;
  this->value = value;
  return true;
}

void SkillConfig::initCondition(std::string_view text) {
  const std::string items = StringEx::trim(text);
  for (const char* item = items.c_str(); *item;) {
    const int32_t kind = *item++ - 'a';
    const long value = std::clamp<long>(std::strtol(item, nullptr, 10), 0, INT32_MAX);
    SkillCondition condition;
    if (condition.initData(kind, static_cast<int32_t>(value))) conditions.push_back(condition);
    item = std::strchr(item, ',');
    if (!item) return;
    ++item;
  }
}

void SkillConfig::read(const XmlElement& row) {
  row("Name", name, "NE", nameEffect, "Description", description, "ID", id, "Prototype", prototype,
      "Effect", effect, "EffectA", activeEffect, "Summon", summon, "ConditionStar", conditionStar);
  initCondition(row.text("Condition"));
  fill(values, row.children(), "Value");
}

void ConfigManager::loadSkillConfig(std::string_view path) {
  const auto document = util::load_pugixml(path);
  refill(tables_.skills, XmlElement(document->child("SkillRoot")).children(), "ID", keepFirst);
}

const SkillConfig* ConfigManager::getSkillConfig(int32_t id) const {
  return findIn(tables_.skills, id);
}

}  // namespace kelvara
