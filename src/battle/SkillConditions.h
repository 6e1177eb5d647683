#pragma once

#include <cstdint>
#include <span>

#include "battle/CardList.h"
#include "config/SkillConfig.h"

namespace kelvara {

/// How far the cards on a field meet the conditions of a skill.
struct ConditionCheck {
  bool met = true;
  CardList recorded;  // the cards that counted, each once, in the order in which they did
  int32_t stars = 0;  // of the cards that met a condition, once for each condition
};

ConditionCheck checkConditions(std::span<const SkillCondition> conditions, const BattleCard& owner);

}  // namespace kelvara
