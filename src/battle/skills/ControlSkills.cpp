// Skills that hinder enemy cards: afflictions, alienation, sending back, weaker attacks.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Has a separate chance to afflict each enemy card that it targets. If it has damage, it hits the
/// card first.
template <affliction::Type Type>
struct Hindrance : ActiveSkill {
  enum { Chance, Count, Choice, Damage };
  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(affliction::effectOf(Type), targets)) return;
    const int32_t damage = value(Damage);
    for (BattleCard* target : targets) {
      if (damage >= 1 && target->beginReceiveMagicDamage(owner, damage) < 0) continue;
      if (chance(value(Chance))) target->beginReceiveAffliction(Type, 1, owner, true);
    }
  }
};
struct ActiveSkillStun : Hindrance<affliction::Stun> {};
struct ActiveSkillNoAttack : Hindrance<affliction::NoAttack> {};
struct ActiveSkillNoMagic : Hindrance<affliction::NoMagic> {};

/// Puts any affliction on cards of either side.
struct ActiveSkillAfflication : ActiveSkill {
  enum { Affliction, Strength, OnEnemy, Count, Choice, NoMagic, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = chooseTargets();
    if (targets.empty() || !checkSkillCondition()) return;
    const int32_t type = value(Affliction);
    if (const int32_t effect = affliction::effectOf(type); effect != -1) {
      playSkillNameEffect();
      announce(effect, nullptr, targets);
    }
    const bool magic = value(NoMagic) != 1;
    for (BattleCard* target : targets)
      target->beginReceiveAffliction(type, value(Strength), owner, magic);
  }

  CardList chooseTargets() const {
    if (value(OnEnemy) != 0)
      return own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    switch (value(Choice)) {
      case 1:
        return own().chooseCardsInField(value(Count), nullptr);
      case 2:
      case 3:
        return own().chooseOneCardInFiledMoreThenHpAttack(-1, -1, value(Choice) == 2, nullptr);
      default:
        return owner;
    }
  }
};

/// Makes enemy cards strike their neighbours, or their own player when they have none.
struct ActiveSkillAlienate : ActiveSkill {
  enum { Chance, Choice, Count, AttackShare, BothNeighbours };
  struct Blow {
    BattleCard* attacker;
    BattleCard* victim;  // null for the player
  };

  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    SmallList<Blow> blows;
    for (BattleCard* target : targets) {
      const CardList victims = chooseVictims(*target);
      if (victims.empty()) blows.push_back({target, nullptr});
      for (BattleCard* victim : victims) blows.push_back({target, victim});
    }
    // The condition has just reset the turn counter: only a chance can still succeed.
    if (!checkSuccess(value(Chance))) return;
    blows.removeIf([&](const Blow& blow) { return !reaches(*blow.attacker); });
    if (blows.empty()) return;
    playSkillNameEffect();
    for (const auto [attacker, victim] : blows) {
      const int32_t damage = share(value(AttackShare), attacker->getAttack());
      if (victim) {
        post(event::CardHitsCard, attacker, victim);
        victim->receiveDivineDamage(damage);
      } else {
        logic().addCardDamageTemp({CardDamageTemp::ToPlayer, damage, attacker, attacker});
      }
    }
  }

  CardList chooseVictims(const BattleCard& card) const {
    if (value(BothNeighbours) == 0) return enemy().chooseOneNeighborCard(card.position);
    return enemy().chooseCardsNeighbor(&card);
  }
};

/// Sends enemy cards back to their deck.
struct ActiveSkillSendBack : ActiveSkill {
  enum { Chance, Count, Choice, PastDefence };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (targets.empty() || !beginCast()) return;
    for (BattleCard* target : targets)
      if ((value(PastDefence) != 0 || !target->hasPercentDefence) && reaches(*target))
        target->owner->sendBackCard(target);
  }
};

/// Takes attack from a card: for good, for this turn, or again every turn.
void weaken(BattleCard& card, int32_t points, int32_t how, BattleCard* source) {
  if (how == 0) {
    card.attackChange(-points);
  } else if (how == 1) {
    card.addAttackBonusOneTurn(-points);
  } else {
    card.beginReceiveAffliction(affliction::Weak, points, source, true);
  }
}

/// Lowers the attack of enemy cards by a fixed amount.
struct ActiveSkillAttackDown : ActiveSkill {
  enum { Amount, Count, Choice, Chance, Duration };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(event::AttackDown, targets)) return;
    for (BattleCard* target : targets)
      if (reaches(*target)) weaken(*target, value(Amount), value(Duration), owner);
  }
};

/// Lowers the attack of all enemy cards for good.
struct ActiveSkillAttackDownAll : ActiveSkill {
  enum { Amount };
  void act() override {
    const CardList targets = enemy().getAllCardsInField();
    if (!beginCast(event::AttackDown, targets)) return;
    for (BattleCard* target : targets)
      if (reaches(*target)) target->attackChange(-value(Amount));
  }
};

/// Lowers the attack of enemy cards by an amount or a percentage. Wards can stop it only if it
/// repeats every turn.
struct ActiveSkillAttackDown2 : ActiveSkill {
  enum { Amount, InPercent, Choice, Count, Duration };
  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(event::AttackDown, targets)) return;
    for (BattleCard* target : targets) {
      const int32_t points =
          value(InPercent) != 0 ? share(value(Amount), target->getAttack()) : value(Amount);
      weaken(*target, points, value(Duration), owner);
    }
  }
};

/// Lowers the attack of enemy cards for each card in a tomb.
struct ActiveSkillPowerdownByTomb : ActiveSkill {
  enum { Amount, Count, Choice, EnemyTomb };
  void act() override {
    const int32_t dead = (value(EnemyTomb) == 0 ? own() : enemy()).getDiedCardAmount();
    if (dead == 0 || !checkSkillCondition()) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    playSkillNameEffect();
    announce(event::AttackChanged, owner, targets);
    for (BattleCard* target : targets) target->attackChange(-(dead * value(Amount)));
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 4, .magic = true, .least = 5, .make = makeSkill<ActiveSkillStun>},
    {.type = 5, .magic = true, .least = 3, .make = makeSkill<ActiveSkillNoAttack>},
    {.type = 7, .magic = true, .least = 5, .make = makeSkill<ActiveSkillAttackDown>},
    {.type = 8, .magic = true, .least = 1, .make = makeSkill<ActiveSkillAttackDownAll>},
    {.type = 9, .magic = true, .least = 3, .make = makeSkill<ActiveSkillNoMagic>},
    {.type = 10, .magic = true, .least = 5, .make = makeSkill<ActiveSkillAlienate>},
    {.type = 11, .magic = true, .least = 4, .make = makeSkill<ActiveSkillSendBack>},
    {.type = 16, .magic = true, .least = 5, .make = makeSkill<ActiveSkillAttackDown2>},
    {.type = 17, .magic = true, .least = 7, .make = makeSkill<ActiveSkillAfflication>},
    {.type = 66, .magic = true, .least = 4, .make = makeSkill<ActiveSkillPowerdownByTomb>},
};

}  // namespace

const SkillKinds kControlSkills = kKinds;

}  // namespace kelvara
