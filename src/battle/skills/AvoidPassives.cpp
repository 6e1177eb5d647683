// Passives that keep hits, magic or afflictions away from their owner.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kAvoidPassives{};

}  // namespace kelvara
