// Skills that change waits, copy values or skills, and act again.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kRepeatSkills{};

}  // namespace kelvara
