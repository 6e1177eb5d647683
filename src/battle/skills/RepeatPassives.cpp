// Passives that give their owner more attacks, skills or answers.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kRepeatPassives{};

}  // namespace kelvara
