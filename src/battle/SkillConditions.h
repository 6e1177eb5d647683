#pragma once

#include <cstdint>
#include <span>

#include "battle/CardList.h"
#include "config/SkillConfig.h"

namespace kelvara {

/// What the cards on a field make of the conditions of a skill.
struct ConditionCheck {
  bool met = true;
  CardList recorded;  // the cards that counted, each once, in the order in which they did
  int32_t stars = 0;  // of the cards that met a condition, anew for each
};

ConditionCheck checkConditions(std::span<const SkillCondition> conditions, const BattleCard& owner);

}  // namespace kelvara
