// Magic, divine and psychic hits on enemy cards, and executions.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// A magic hit on one enemy card.
struct ActiveSkillSingleDamage : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(3))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(1, value(2), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::SingleDamage, owner, targets);
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(0), value(1)));
  }
};

/// A magic hit on several random enemy cards.
struct ActiveSkillMultiDamage : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(3))) return;
    const CardList targets = enemy().chooseCardsInField(value(2), nullptr);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::MultiDamage, owner, targets);
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(0), value(1)));
  }
};

/// A magic hit on every enemy card.
struct ActiveSkillDamageAll : ActiveSkill {
  void act() override {
    const CardList targets = enemy().getAllCardsInField();
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::MultiDamage, owner, targets);
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(0), value(1)));
  }
};

/// Divine hits: fixed, by the caster's attack, or by the maximum HP of the target.
struct ActiveSkillDivineDamage : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(6))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(2), value(1), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::DivineDamage, owner, targets);
    for (BattleCard* target : targets) strike(*target);
  }

  void strike(BattleCard& target) const {
    const int32_t cap = value(5) > 0 ? value(5) : INT32_MAX;
    if (value(3) == 2) {
      target.receiveDivineDamage(share(value(0), owner->getAttack()), nullptr);
    } else if (value(3) != 1) {
      target.receiveDivineDamage(value(0), nullptr);
    } else if (value(4) == 0) {
      target.receiveDamagePercent(value(0));
    } else {
      target.receiveDivineDamage(std::min(share(value(0), target.getMaxHP()), cap), nullptr);
    }
  }
};

/// Magic past wards, shield and guards. Cards that rely on such skills suffer more.
struct ActiveSkillPsychicDamage : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(5))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(value(3), value(4), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::PsychicDamage, owner, targets);
    for (BattleCard* target : targets) {
      int32_t points = hit(value(0), value(1));
      if (std::ranges::any_of(target->getSkills(), &PrototypeSkill::isMagicShieldDodgeSkill))
        points = trunc32(pct(value(2), points) + static_cast<float>(points));
      target->receiveMagicDamage(owner, points);
    }
  }
};

/// Magic hits that also burn, by a chance for each target that they reach.
struct ActiveSkillFire : ActiveSkill {
  void act() override { strike(event::Fire, affliction::Burn, true); }

  void strike(int32_t effect, int32_t type, bool hurts) {
    const CardList targets = own().chooseOppositeOrRandomCards(value(2), value(5), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(effect, owner, targets);
    for (BattleCard* target : targets) {
      if (hurts && target->beginReceiveMagicDamage(owner, hit(value(0), value(1))) < 0) continue;
      if (chance(value(3))) target->beginReceiveAffliction(type, value(4), owner, true);
    }
  }
};

/// The same with poison; without a fixed damage there is no hit at all.
struct ActiveSkillPoison : ActiveSkillFire {
  void act() override { strike(event::Poison, affliction::Poison, value(0) >= 1); }
};

/// The caster hurts itself and passes a part of that on to enemy cards.
struct ActiveSkillTerror : ActiveSkill {
  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(3), value(4), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    post(event::Refresh, nullptr, owner);
    announce(event::Fire, owner, targets);
    const int32_t price = value(2) != 0 ? share(value(1), owner->getHP()) : value(1);
    owner->receiveDivineDamage(price, nullptr);
    const int32_t points = std::min(value(5), share(value(0), price));
    const bool divine = value(6) == 1;
    for (BattleCard* target : targets)
      divine ? target->receiveDivineDamage(points, nullptr)
             : target->beginReceiveMagicDamage(owner, points);
  }
};

/// Kills a random enemy card that is weak enough.
struct ActiveSkillExcute : ActiveSkill {
  void act() override {
    const CardList victim = value(1) == 1 ? enemy().chooseCardsBetweenHPpercent(1, 0, value(0))
                                          : enemy().chooseCardsBetweenHP(1, 0, value(0));
    if (victim.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::Execute, owner, victim);
    if (victim.front()->checkCanBeMagic(nullptr, -1, kind->type, value(2) == 1))
      victim.front()->receiveDamageExecute();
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
