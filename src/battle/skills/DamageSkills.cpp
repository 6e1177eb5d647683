// Magic, divine and psychic hits on enemy cards, and executions.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// A magic hit on one enemy card.
struct ActiveSkillSingleDamage : ActiveSkill {
  enum { Damage, AttackShare, Choice, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(1, value(Choice), owner);
    if (!beginCast(event::SingleDamage, targets)) return;
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(Damage), value(AttackShare)));
  }
};

/// A magic hit on several random enemy cards.
struct ActiveSkillMultiDamage : ActiveSkill {
  enum { Damage, AttackShare, Count, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = enemy().chooseCardsInField(value(Count), nullptr);
    if (!beginCast(event::MultiDamage, targets)) return;
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(Damage), value(AttackShare)));
  }
};

/// A magic hit on every enemy card.
struct ActiveSkillDamageAll : ActiveSkill {
  enum { Damage, AttackShare };
  void act() override {
    const CardList targets = enemy().getAllCardsInField();
    if (!beginCast(event::MultiDamage, targets)) return;
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(Damage), value(AttackShare)));
  }
};

/// Divine hits: fixed, by the caster's attack, or by the maximum HP of the target.
struct ActiveSkillDivineDamage : ActiveSkill {
  enum { Damage, Choice, Count, Measure, AsPoints, Cap, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(event::DivineDamage, targets)) return;
    for (BattleCard* target : targets) strike(*target);
  }

  void strike(BattleCard& target) const {
    const int32_t cap = value(Cap) > 0 ? value(Cap) : INT32_MAX;
    if (value(Measure) == 2) {
      target.receiveDivineDamage(share(value(Damage), owner->getAttack()));
    } else if (value(Measure) != 1) {
      target.receiveDivineDamage(value(Damage));
    } else if (value(AsPoints) == 0) {
      target.receiveDamagePercent(value(Damage));
    } else {
      target.receiveDivineDamage(std::min(share(value(Damage), target.getMaxHP()), cap));
    }
  }
};

/// Magic that ignores wards, shield and guards, and is stronger against cards with wards or guards.
struct ActiveSkillPsychicDamage : ActiveSkill {
  enum { Damage, AttackShare, Bonus, Count, Choice, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(event::PsychicDamage, targets)) return;
    for (BattleCard* target : targets) {
      int32_t points = hit(value(Damage), value(AttackShare));
      if (std::ranges::any_of(target->getSkills(), &PrototypeSkill::isMagicShieldDodgeSkill))
        points = trunc32(pct(value(Bonus), points) + static_cast<float>(points));
      target->receiveMagicDamage(owner, points);
    }
  }
};

/// Magic hits that have a chance to burn each target that they reach.
struct ActiveSkillFire : ActiveSkill {
  enum { Damage, AttackShare, Count, Chance, Strength, Choice };
  void act() override { strike(event::Fire, affliction::Fire, true); }

  void strike(int32_t effect, int32_t type, bool hurts) {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(effect, targets)) return;
    for (BattleCard* target : targets) {
      if (hurts &&
          target->beginReceiveMagicDamage(owner, hit(value(Damage), value(AttackShare))) < 0)
        continue;
      if (chance(value(Chance))) target->beginReceiveAffliction(type, value(Strength), owner, true);
    }
  }
};

/// Magic hits that also poison; without fixed damage they only poison.
struct ActiveSkillPoison : ActiveSkillFire {
  void act() override { strike(event::Poison, affliction::Poison, value(Damage) >= 1); }
};

/// The caster hurts itself and passes a part of that on to enemy cards.
struct ActiveSkillTerror : ActiveSkill {
  enum { PassedOn, Price, InPercent, Count, Choice, Cap, Divine };
  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (targets.empty() || !beginCast()) return;
    post(event::Refresh, nullptr, owner);
    announce(event::Fire, owner, targets);
    const int32_t price =
        value(InPercent) != 0 ? share(value(Price), owner->getHP()) : value(Price);
    owner->receiveDivineDamage(price);
    const int32_t points = std::min(value(Cap), share(value(PassedOn), price));
    const bool divine = value(Divine) == 1;
    for (BattleCard* target : targets)
      divine ? target->receiveDivineDamage(points) : target->beginReceiveMagicDamage(owner, points);
  }
};

/// Kills a random enemy card that is weak enough.
struct ActiveSkillExcute : ActiveSkill {
  enum { MostHp, InPercent, PastWards };
  void act() override {
    const CardList victim = value(InPercent) == 1
                                ? enemy().chooseCardsBetweenHPpercent(1, 0, value(MostHp))
                                : enemy().chooseCardsBetweenHP(1, 0, value(MostHp));
    if (!beginCast(event::Execute, victim)) return;
    if (reaches(*victim.front(), value(PastWards) == 1)) victim.front()->receiveDamageExecute();
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 1, .magic = true, .least = 4, .make = makeSkill<ActiveSkillSingleDamage>},
    {.type = 2, .magic = true, .least = 4, .make = makeSkill<ActiveSkillMultiDamage>},
    {.type = 3, .magic = true, .least = 6, .make = makeSkill<ActiveSkillFire>},
    {.type = 6, .magic = true, .least = 2, .make = makeSkill<ActiveSkillDamageAll>},
    {.type = 12, .magic = true, .least = 7, .make = makeSkill<ActiveSkillDivineDamage>},
    {.type = 13, .magic = true, .least = 6, .make = makeSkill<ActiveSkillPoison>},
    {.type = 14, .magic = true, .least = 3, .make = makeSkill<ActiveSkillExcute>},
    {.type = 15, .magic = true, .least = 6, .make = makeSkill<ActiveSkillTerror>},
    {.type = 18, .magic = true, .least = 6, .make = makeSkill<ActiveSkillPsychicDamage>},
};

}  // namespace

const SkillKinds kDamageSkills = kKinds;

}  // namespace kelvara
