// Passives that only mark their card.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Its owner's hits can be neither dodged nor reduced.
struct PassiveSkillAttackIgnoreShield : PassiveSkill {
  void joined() override { owner->ignoreDodge = owner->ignoreReduce = true; }
};
struct PassiveSkillAttackIgnoreRevengeCounter : PassiveSkill {
  void joined() override { owner->ignoreRevengeCounter = true; }
};
struct PassiveSkillAttackIgnoreRevengeReflect : PassiveSkill {
  void joined() override { owner->ignoreRevengeReflect = true; }
};

// Battle cards look these up among their skills.
using PassiveSkillPercentDefence = PassiveSkill;
using PassiveSkillCountryCondition = PassiveSkill;
using PassiveSkillSexCondition = PassiveSkill;
using PassiveSkillArbitrarilyCondition = PassiveSkill;

// As runes these change the record of the card, before any battle.
using PassiveSkillCountryChange = PassiveSkill;
using PassiveSkillSexChange = PassiveSkill;
using PassiveSkillSpeedChange = PassiveSkill;
using PassiveSkillBaseAtkHP = PassiveSkill;
using PassiveSkillReduceCost = PassiveSkill;

constexpr SkillKind kKinds[] = {
    {.type = 334, .make = makeSkill<PassiveSkillAttackIgnoreShield>},
    {.type = PercentDefenceType, .make = makeSkill<PassiveSkillPercentDefence>},
    {.type = 349, .make = makeSkill<PassiveSkillAttackIgnoreRevengeCounter>},
    {.type = 350, .make = makeSkill<PassiveSkillAttackIgnoreRevengeReflect>},
    {.type = CountryConditionType, .make = makeSkill<PassiveSkillCountryCondition>},
    {.type = SexConditionType, .make = makeSkill<PassiveSkillSexCondition>},
    {.type = WildcardType, .make = makeSkill<PassiveSkillArbitrarilyCondition>},
    {.type = 503, .make = makeSkill<PassiveSkillCountryChange>},
    {.type = 504, .make = makeSkill<PassiveSkillSexChange>},
    {.type = 505, .make = makeSkill<PassiveSkillSpeedChange>},
    {.type = 506, .make = makeSkill<PassiveSkillBaseAtkHP>},
    {.type = 507, .make = makeSkill<PassiveSkillReduceCost>},
};

}  // namespace

const SkillKinds kMarkerPassives = kKinds;

}  // namespace kelvara
