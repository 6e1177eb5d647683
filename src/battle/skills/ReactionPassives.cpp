// Passives that answer a hit, a spell or the death of their owner.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// A sex filter of 0 lets male cards through, 1 female ones, any other value all.
bool passes(int32_t filter, const BattleCard& card) {
  return filter < 0 || filter > 1 || filter == int32_t{card.female};
}

/// Strikes the attacker back.
struct PassiveSkillRevengeCounter : PassiveSkill {
  void onTrigger(BattleCard* attacker) override {
    targets.clear();
    activated =
        attacker && !attacker->ignoreRevengeCounter && (!has(3) || passes(value(2), *attacker));
    if (activated) targets = attacker;
  }
  void act() override {
    if (!activated || owner->getAffliction(affliction::Stun) > 0 ||
        owner->getAffliction(affliction::NoAttack) > 0)
      return;
    if (!chance(value(0)) || !checkSkillCondition()) return;
    const int32_t damage = share(value(1), owner->getAttack());
    playSkillNameEffect();
    announce(event::CardHitsCard, owner, targets);
    for (BattleCard* target : targets) target->receiveDivineDamage(damage, nullptr);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 204,
     .trigger = trigger::Hit | trigger::HitShielded,
     .sortOrder = 100,
     .least = 3,
     .make = make<PassiveSkillRevengeCounter>},
};

}  // namespace

const SkillKinds kReactionPassives = kKinds;

}  // namespace kelvara
