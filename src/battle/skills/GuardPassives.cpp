// Passives that change the points of a hit before their owner takes it.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Cuts normal damage by a percentage.
struct PassiveSkillReduceNormalDamage : PassiveSkill {
  void onTrigger(BattleCard* attacker) override {
    targets = owner;
    activated = false;
    if (attacker->ignoreReduce) return;
    if (has(3) && value(2) >= 0 && value(2) != attacker->country) return;
    activated = has(2) && chance(value(1)) && checkSkillCondition();
  }
  int32_t calcDamage(int32_t damage) const override { return (100 - value(0)) * damage / 100; }
  void act() override {
    if (activated) announce(event::NormalDamageReduced, owner, owner);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 200,
     .trigger = trigger::GuardHit,
     .sortOrder = 100,
     .make = make<PassiveSkillReduceNormalDamage>},
};

}  // namespace

const SkillKinds kGuardPassives = kKinds;

}  // namespace kelvara
