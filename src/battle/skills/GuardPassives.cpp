// Passives that change the points of a hit or spell before their owner takes them.

#include <algorithm>

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// Lessens normal damage, by a chance.
struct NormalDamageGuard : PassiveSkill {
  void onTrigger(BattleCard* attacker) override {
    activated = !attacker->ignoreReduce && has(2) && chance(value(1)) && checkSkillCondition();
  }
  void act() override {
    if (activated) announce(event::NormalDamageReduced, owner, owner);
  }
};

/// Cuts a percentage, if need be only from attackers of one country.
struct PassiveSkillReduceNormalDamage : NormalDamageGuard {
  void onTrigger(BattleCard* attacker) override {
    activated = false;
    if (!has(3) || value(2) < 0 || value(2) == attacker->country)
      NormalDamageGuard::onTrigger(attacker);
  }
  int32_t calcDamage(int32_t damage) const override { return (100 - value(0)) * damage / 100; }
};

struct PassiveSkillReduceNormalDamageFix : NormalDamageGuard {
  int32_t calcDamage(int32_t damage) const override { return std::max(damage - value(0), 0); }
};

struct PassiveSkillReduceNormalDamageLimit : NormalDamageGuard {
  int32_t calcDamage(int32_t damage) const override { return std::min(damage, value(0)); }
};

/// Cuts a fixed amount or a percentage from magic damage.
struct PassiveSkillReduceMagicDamageFix : PassiveSkill {
  void onTrigger(BattleCard*) override {
    activated = has(1) && !owner->isNoPassive() && checkSkillCondition();
  }
  int32_t calcDamage(int32_t damage) const override {
    return std::max(value(1) == 1 ? (100 - value(0)) * damage / 100 : damage - value(0), 0);
  }
  void act() override {
    if (activated) announce(event::MagicDamageReduced, owner, owner);
  }
};

/// Adds a percentage to the damage, if need be only from cards of one sex.
struct IncreaseDamage : PassiveSkill {
  void onTrigger(BattleCard* source) override {
    activated = source && (!has(2) || passesSexFilter(value(1), source));
  }
  int32_t calcDamage(int32_t damage) const override {
    return has(1) ? share(value(0) + 100, damage) : damage;
  }
};
using PassiveSkillIncreaseNormalDamage = IncreaseDamage;
using PassiveSkillIncreaseMagicDamage = IncreaseDamage;
using PassiveSkillIncreaseDivineDamage = IncreaseDamage;

constexpr SkillKind kKinds[] = {
    {.type = 200,
     .trigger = trigger::GuardHit,
     .defence = Defence::Hits,
     .sortOrder = 100,
     .make = makeSkill<PassiveSkillReduceNormalDamage>},
    {.type = 206,
     .trigger = trigger::GuardHit,
     .defence = Defence::Hits,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillReduceNormalDamageFix>},
    {.type = 207,
     .trigger = trigger::GuardHit,
     .defence = Defence::Hits,
     .make = makeSkill<PassiveSkillReduceNormalDamageLimit>},
    {.type = 233,
     .trigger = trigger::GuardMagic,
     .defence = Defence::Magic,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillReduceMagicDamageFix>},
    {.type = 234,
     .trigger = trigger::GuardHit,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillIncreaseNormalDamage>},
    {.type = 235,
     .trigger = trigger::GuardMagic,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillIncreaseMagicDamage>},
    {.type = 238,
     .trigger = trigger::GuardDivine,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillIncreaseDivineDamage>},
};

}  // namespace

const SkillKinds kGuardPassives = kKinds;

}  // namespace kelvara
