// Passives that react to a hit, a spell or the death of their owner. They strike with divine
// damage, which is neither hit nor spell, so two cards can't strike back at each other forever.

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// Strikes back at the attacker.
struct PassiveSkillRevengeCounter : PassiveSkill {
  enum { Chance, AttackShare, Sex };
  void onTrigger(BattleCard* attacker) override {
    targets.clear();
    activated = attacker && !attacker->ignoreRevengeCounter &&
                (!gives(Sex) || passesSexFilter(value(Sex), attacker));
    if (activated) targets = attacker;
  }
  void act() override {
    if (!activated || owner->has(affliction::Stun) || owner->has(affliction::NoAttack)) return;
    if (!chance(value(Chance)) || !checkSkillCondition()) return;
    const int32_t damage = share(value(AttackShare), owner->getAttack());
    playSkillNameEffect();
    announce(event::CardHitsCard, owner, targets);
    for (BattleCard* target : targets) target->receiveDivineDamage(damage);
  }
};

/// Gives back a fixed amount, or a percentage of the points of the last trigger.
struct Reflect : PassiveSkill {
  enum { Chance, Amount, InPercent, Sex };
  int32_t reflected() const {
    return value(InPercent) == 0 ? value(Amount) : share(value(Amount), triggerValue);
  }
};

struct PassiveSkillRevengeReflect : Reflect {
  void onTrigger(BattleCard* attacker) override {
    targets.clear();
    activated = false;
    if (!attacker || attacker->ignoreRevengeReflect) return;
    if (gives(Sex) && !passesSexFilter(value(Sex), attacker)) return;
    targets = attacker;
    activated = gives(Amount) && chance(value(Chance)) && checkSkillCondition();
  }
  void act() override {
    if (!activated) return;
    const int32_t damage = reflected();
    for (BattleCard* target : targets) target->receiveDivineDamage(damage);
    if (config->id >= 1565 && config->id <= 1569) post(event::ReflectedOnSelf, nullptr, owner);
    announce(event::RevengeReflect, owner, targets);
  }
};

struct PassiveSkillMagicReflect : Reflect {
  void onTrigger(BattleCard* caster) override { targets = caster; }
  void act() override {
    if (!chance(value(Chance)) || triggerValue < 1 || !checkSkillCondition()) return;
    const int32_t damage = reflected();
    announce(event::Reflect, owner, owner);
    for (BattleCard* target : targets) target->receiveDivineDamage(damage);
    announce(event::Refresh, nullptr, targets);
  }
};

using PassiveSkillDamagedPowerupSelf = PowerupSelf;

/// Lets other cards of the side take a hit. This happens in `onTrigger`, which leaves the points
/// that they took in `triggerValue`.
struct CoveringSkill : PassiveSkill {
  enum { Choice = 1, Softening };
  bool hasOthers() const { return own().fieldCards.size() >= 2; }
  CardList chooseCovers(int32_t n) const {
    switch (value(Choice)) {
      case 0:
        return own().chooseCardsInField(n, owner);
      case 1:
        return own().chooseCardsSameCountryInField(n, owner->country, owner);
      default:
        return own().chooseOneCardHpHighest();  // maybe the owner itself
    }
  }
  int32_t points() const {
    return gives(Softening) ? softened(triggerValue, value(Softening)) : triggerValue;
  }
};

/// One card takes the whole hit.
struct PassiveSkillCover : CoveringSkill {
  enum { Chance };
  void onTrigger(BattleCard*) override {
    activated = false;
    if (!gives(Choice) || !hasOthers() || !chance(value(Chance)) || !checkSkillCondition()) return;
    const CardList covers = chooseCovers(1);
    if (covers.empty()) return;
    activated = true;
    playSkillNameEffect();
    post(event::CardHitsCard, nullptr, covers);
    triggerValue = covers.front()->receiveDivineDamage(points());
  }
};

/// Several cards share a percentage of the hit.
struct PassiveSkillCoverLink : CoveringSkill {
  enum { Shared };
  void onTrigger(BattleCard*) override {
    activated = false;
    if (!gives(Choice) || !checkSkillCondition() || !hasOthers()) return;
    const CardList covers = chooseCovers(BattlePlayer::kPlaces);
    if (covers.empty()) return;
    activated = true;
    playSkillNameEffect();
    const int32_t damage = points();
    const int32_t kept = share(100 - value(Shared), damage);
    const int32_t each = (damage - kept) / static_cast<int32_t>(covers.size());
    triggerValue = 0;
    for (BattleCard* cover : covers) triggerValue += cover->receiveDivineDamage(each);
    if (kept > 0) triggerValue += owner->receiveDivineDamage(kept);
    post(event::Refresh, nullptr, covers);
  }
};

/// Brings its owner back from the tomb.
struct PassiveSkillRevive : PassiveSkill {
  enum { Chance };
  void act() override {
    if (owner->state != BattleCard::Dead || owner->has(affliction::Curse)) return;
    if (!chance(value(Chance)) || !checkSkillCondition()) return;
    announce(event::Revive, nullptr, owner);
    own().reviveCard(owner);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 202, .trigger = trigger::Died, .least = 1, .make = makeSkill<PassiveSkillRevive>},
    {.type = 204,
     .trigger = trigger::Hit | trigger::HitShielded,
     .sortOrder = 100,
     .least = 3,
     .make = makeSkill<PassiveSkillRevengeCounter>},
    {.type = 205,
     .trigger = trigger::Hit,
     .sortOrder = 100,
     .least = 4,
     .make = makeSkill<PassiveSkillRevengeReflect>},
    {.type = 208,
     .trigger = trigger::Hit | trigger::HitShielded | trigger::MagicHit,
     .make = makeSkill<PassiveSkillDamagedPowerupSelf>},
    {.type = CoverType, .trigger = trigger::Hit, .make = makeSkill<PassiveSkillCover>},
    {.type = CoverLinkType, .trigger = trigger::Hit, .make = makeSkill<PassiveSkillCoverLink>},
    {.type = 232,
     .trigger = trigger::MagicHit,
     .least = 3,
     .make = makeSkill<PassiveSkillMagicReflect>},
};

}  // namespace

const SkillKinds kReactionPassives = kKinds;

}  // namespace kelvara
