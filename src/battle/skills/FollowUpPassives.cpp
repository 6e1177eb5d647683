// Passives that follow the damage dealt by their owner.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kFollowUpPassives{};

}  // namespace kelvara
