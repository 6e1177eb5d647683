// Passives that only mark their card.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Hits can be neither dodged nor reduced.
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
    {.type = 334, .make = make<PassiveSkillAttackIgnoreShield>},
    {.type = PercentDefenceType, .make = make<PassiveSkillPercentDefence>},
    {.type = 349, .make = make<PassiveSkillAttackIgnoreRevengeCounter>},
    {.type = 350, .make = make<PassiveSkillAttackIgnoreRevengeReflect>},
    {.type = CountryConditionType, .make = make<PassiveSkillCountryCondition>},
    {.type = SexConditionType, .make = make<PassiveSkillSexCondition>},
    {.type = WildcardType, .make = make<PassiveSkillArbitrarilyCondition>},
    {.type = 503, .make = make<PassiveSkillCountryChange>},
    {.type = 504, .make = make<PassiveSkillSexChange>},
    {.type = 505, .make = make<PassiveSkillSpeedChange>},
    {.type = 506, .make = make<PassiveSkillBaseAtkHP>},
    {.type = 507, .make = make<PassiveSkillReduceCost>},
};

}  // namespace

const SkillKinds kMarkerPassives = kKinds;

}  // namespace kelvara
