// Passives that act after a hit or spell of their owner, or make its spells stronger.

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// Heals its owner, or the whole side in equal parts, by a percentage of the damage dealt.
struct DrainHP : PassiveSkill {
  enum { Drained, Chance, Shared };
  void act() override {
    const int32_t dealt = takeOldest(triggerValue);
    if (owner->state != BattleCard::OnField || !checkSkillCondition() || !chance(value(Chance)))
      return;
    const bool shared = value(Shared) == 1;
    if (!shared && owner->isFullHp()) return;
    const CardList cards = shared ? own().getAllCardsInField() : CardList(owner);
    announce(event::Drain, owner, cards);
    const int32_t heal = trunc32(pct(value(Drained), dealt) / static_cast<float>(cards.size()));
    for (BattleCard* card : cards) card->receiveHeal(heal);
  }
};
using PassiveSkillAttackDrainHP = DrainHP;
using PassiveSkillMagicDrainHP = DrainHP;

/// Lets a part of the hit through to the enemy player.
struct PassiveSkillAttackPierce : PassiveSkill {
  enum { Percent };
  void act() override {
    const int32_t dealt = takeOldest(triggerValue);
    if (!checkSkillCondition()) return;
    announce(event::Pierce, nullptr, {});
    logic().getPlayerIdle()->playerReceiveDamage(share(value(Percent), dealt));
  }
};

using PassiveSkillAttackPowerupSelf = PowerupSelf;

/// Puts an affliction on all cards that were hit since it last acted.
struct PassiveSkillAttackAffliction : PassiveSkill {
  enum { Affliction, Strength, NoMagic };
  void onTrigger(BattleCard* target) override {
    targets.push_back(target);
    activated |= target->state == BattleCard::OnField;
  }
  void act() override {
    if (!activated || !checkSkillCondition() || !gives(NoMagic)) return;
    const int32_t type = value(Affliction);
    if (const int32_t effect = affliction::effectOf(type); effect != -1)
      announce(effect, nullptr, targets);
    const bool magic = value(NoMagic) != 1;
    for (BattleCard* target : targets)
      target->beginReceiveAffliction(type, value(Strength), owner, magic);
    targets.clear();
  }
};

/// Adds a percentage to its owner's magic damage.
struct PassiveSkillMagicPowerup : PassiveSkill {
  enum { Percent };
  void onTrigger(BattleCard*) override { triggerValue = value(Percent); }
};

constexpr SkillKind kKinds[] = {
    {.type = 236,
     .trigger = trigger::HasDealtMagic,
     .least = 3,
     .make = makeSkill<PassiveSkillMagicDrainHP>},
    {.type = 237, .trigger = trigger::RaiseMagic, .make = makeSkill<PassiveSkillMagicPowerup>},
    {.type = 250,
     .trigger = trigger::HasHitCard,
     .least = 3,
     .make = makeSkill<PassiveSkillAttackDrainHP>},
    {.type = 251,
     .trigger = trigger::HasHitCard,
     .least = 1,
     .make = makeSkill<PassiveSkillAttackPierce>},
    {.type = 252,
     .trigger = trigger::HasAttacked,
     .make = makeSkill<PassiveSkillAttackPowerupSelf>},
    {.type = 253, .trigger = trigger::HasHitCard, .make = makeSkill<PassiveSkillAttackAffliction>},
};

}  // namespace

const SkillKinds kFollowUpPassives = kKinds;

}  // namespace kelvara
