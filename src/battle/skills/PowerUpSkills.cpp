// Skills that raise the attack of their caster, or the values of its side.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kPowerUpSkills{};

}  // namespace kelvara
