// Heals, revivals, and skills on the players themselves.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kHealSkills{};

}  // namespace kelvara
