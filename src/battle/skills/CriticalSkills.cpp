// Attack bonuses that depend on the card opposite, and stealth.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kCriticalSkills{};

}  // namespace kelvara
