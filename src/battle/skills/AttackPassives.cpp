// Passives that repeat, spread or follow the attack of their owner.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kAttackPassives{};

}  // namespace kelvara
