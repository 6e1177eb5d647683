// Heals, power-ups, shields, drains and sacrifices among cards.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kGiftSkills{};

}  // namespace kelvara
