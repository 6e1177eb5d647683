// Passives that absorb, take over or answer a blow.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kResponsePassives{};

}  // namespace kelvara
