// Damage that spreads, chains or comes later, and hits through other cards.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kChainSkills{};

}  // namespace kelvara
