#pragma once

#include "battle/CardList.h"
#include "config/SkillConfig.h"

namespace kelvara {

/// Tests one condition of a skill on the field of `owner`: -1 not met, 0 met, 1 a wildcard card
/// meets this and all that follow. Cards that count join `recorded`, each once, and their stars are
/// added to the condition.
int32_t checkCondition(SkillCondition& condition, BattleCard& owner, CardList& recorded);

}  // namespace kelvara
