// Passives that absorb, redirect or reflect harm, and some that follow their owner's hits.

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// Absorbs a hit or a spell and turns part of it into HP, or into attack.
struct PassiveSkillNormalDamageAbsorb : PassiveSkill {
  enum { Percent, Chance, Heals, Sex };
  void onTrigger(BattleCard* attacker) override {
    activated = gives(Chance) && triggerValue > 0 && chance(value(Chance)) && absorbsFrom(attacker);
  }
  void act() override {
    if (!activated) return;
    const int32_t amount = share(value(Percent), triggerValue);
    if (gives(Heals) && value(Heals) == 0) {
      owner->attackChange(amount);
    } else {
      owner->receiveHeal(amount);
    }
    announce(event::Absorb, nullptr, owner);
  }

  bool absorbsFrom(const BattleCard* attacker) const {
    return !gives(Sex) || passesSexFilter(value(Sex), attacker);
  }
};
using PassiveSkillMagicDamageAbsorb = PassiveSkillNormalDamageAbsorb;

/// Afflicts the cards that its owner hits.
struct AttackAffliction : PassiveSkill {
  void onTrigger(BattleCard* hit) override { targets.push_back(hit); }

  void afflict(int32_t type, int32_t strength) {
    announce(affliction::effectOf(type), nullptr, targets);
    if (!targets.empty()) targets.takeFront()->beginReceiveAffliction(type, strength, owner, false);
  }
};
struct PassiveSkillAttackWound : AttackAffliction {
  enum { Strength };
  void act() override { afflict(affliction::Wound, value(Strength)); }
};
struct PassiveSkillAttackCurse : AttackAffliction {
  void act() override { afflict(affliction::Curse, 1); }
};

/// Heals the owner's player by a share of the damage that the owner dealt.
struct PassiveSkillAttackDrainHpToWall : PassiveSkill {
  enum { Drained, Chance };
  void onTrigger(BattleCard*) override { activated = gives(Chance) && chance(value(Chance)); }
  void act() override {
    if (!activated) return;
    triggerValue = takeOldest(triggerValue);
    announce(event::PlayerHealed, owner, {});
    own().playerReceiveHeal(share(value(Drained), triggerValue));
  }
};

/// Lets its owner take damage instead of the side's player.
struct PassiveSkillWallCover : PassiveSkill {
  enum { Chance, Softening };
  void joined() override { owner->hasPlayerDamagedTrigger = true; }
  void onTrigger(BattleCard*) override {
    activated = gives(Chance) && !owner->isNoPassive() && chance(value(Chance));
    if (activated) playSkillNameEffect();
  }
  void act() override {
    triggerValue = takeOldest(triggerValue);
    if (!activated || owner->state != BattleCard::OnField) return;
    announce(event::Refresh, nullptr, owner);
    owner->receiveDivineDamage(gives(Softening) ? softened(triggerValue, value(Softening))
                                                : triggerValue);
  }
};

/// Sends a magic affliction back to the card that it came from.
struct PassiveSkillReflectAffliction : PassiveSkill {
  enum { Chance };
  void onTrigger(BattleCard* source) override {
    targets.clear();
    activated = gives(Chance) && !owner->isNoPassive() && chance(value(Chance));
    if (activated) targets = source;
  }
  void act() override {
    if (!activated) return;
    BattleCard* source = targets.empty() ? nullptr : targets.takeFront();
    const int32_t strength = takeNewest(0);
    const int32_t type = takeNewest(-1);
    if (!source || type < 0) return;
    playSkillNameEffect();
    announce(event::Reflect, owner, owner);
    post(event::Refresh, nullptr, triggerCard);
    if (source->checkCanBeMagic()) source->receiveAffliction(type, strength);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 330, .trigger = trigger::BeforeHit, .make = makeSkill<PassiveSkillNormalDamageAbsorb>},
    {.type = 331,
     .trigger = trigger::BeforeMagic,
     .defence = Defence::Magic,
     .make = makeSkill<PassiveSkillMagicDamageAbsorb>},
    {.type = 332,
     .trigger = trigger::HasHitCard,
     .least = 1,
     .make = makeSkill<PassiveSkillAttackWound>},
    {.type = 336, .trigger = trigger::HasHitCard, .make = makeSkill<PassiveSkillAttackCurse>},
    {.type = 342, .trigger = trigger::PlayerHit, .make = makeSkill<PassiveSkillWallCover>},
    {.type = 343,
     .trigger = trigger::HasHitCard,
     .make = makeSkill<PassiveSkillAttackDrainHpToWall>},
    {.type = 345,
     .trigger = trigger::BeforeAffliction,
     .make = makeSkill<PassiveSkillReflectAffliction>},
};

}  // namespace

const SkillKinds kResponsePassives = kKinds;

}  // namespace kelvara
