// Passives that change the damage of a hit or spell before their owner takes it.

#include <algorithm>

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// Has a chance to reduce normal damage.
struct NormalDamageGuard : PassiveProtectSkill {
  enum { Amount, Chance };
  void onTrigger(BattleCard* attacker) override {
    activated =
        !attacker->ignoreReduce && gives(Chance) && chance(value(Chance)) && checkSkillCondition();
  }
  void act() override {
    if (activated) announce(event::NormalDamageReduced, owner, owner);
  }
};

/// Cuts a percentage, optionally only from attackers of one country.
struct PassiveSkillReduceNormalDamage : NormalDamageGuard {
  enum { Percent, Country = 2 };
  void onTrigger(BattleCard* attacker) override {
    activated = false;
    if (!gives(Country) || value(Country) < 0 || value(Country) == attacker->country)
      NormalDamageGuard::onTrigger(attacker);
  }
  int32_t calcDamage(int32_t damage) const override {
    return (100 - value(Percent)) * damage / 100;
  }
};

struct PassiveSkillReduceNormalDamageFix : NormalDamageGuard {
  int32_t calcDamage(int32_t damage) const override { return std::max(damage - value(Amount), 0); }
};

struct PassiveSkillReduceNormalDamageLimit : NormalDamageGuard {
  int32_t calcDamage(int32_t damage) const override { return std::min(damage, value(Amount)); }
};

/// Cuts a fixed amount or a percentage from magic damage.
struct PassiveSkillReduceMagicDamageFix : PassiveProtectSkill {
  enum { Amount, InPercent };
  void onTrigger(BattleCard*) override {
    activated = gives(Amount) && !owner->isNoPassive() && checkSkillCondition();
  }
  int32_t calcDamage(int32_t damage) const override {
    return std::max(
        value(InPercent) == 1 ? (100 - value(Amount)) * damage / 100 : damage - value(Amount), 0);
  }
  void act() override {
    if (activated) announce(event::MagicDamageReduced, owner, owner);
  }
};

/// Adds a percentage to the damage, optionally only from cards of one sex.
struct IncreaseDamage : PassiveProtectSkill {
  enum { Percent, Sex };
  void onTrigger(BattleCard* source) override {
    activated = source && (!gives(Sex) || passesSexFilter(value(Sex), source));
  }
  int32_t calcDamage(int32_t damage) const override {
    return gives(Percent) ? share(value(Percent) + 100, damage) : damage;
  }
};
using PassiveSkillIncreaseNormalDamage = IncreaseDamage;
using PassiveSkillIncreaseMagicDamage = IncreaseDamage;
using PassiveSkillIncreaseDivineDamage = IncreaseDamage;  // no effect: no skill passes a source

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
