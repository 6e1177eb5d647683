// Passives that only mark their card.

#include "battle/Skill.h"

namespace kelvara {

const SkillKinds kMarkerPassives{};

}  // namespace kelvara
