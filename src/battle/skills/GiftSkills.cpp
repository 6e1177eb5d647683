// Heals, dice, shields, drains and sacrifices among cards.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Heals by points, or by a share of each card's HP up to a limit.
struct ActiveSkillMultiHealEx : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(2))) return;
    const CardList targets = own().chooseCardsHpNotFull(value(1), nullptr);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::Heal, owner, targets);
    for (BattleCard* target : targets)
      target->receiveHeal(value(3) != 0 ? std::min(value(4), share(value(0), target->getMaxHP()))
                                        : hit(value(0), value(5)));
  }
};

/// A die decides how much the attack changes. The caster's luck is its lowest number, less one.
struct DicePower : ActiveSkill {
  void throwDie(BattlePlayer& side, int32_t dieEvent, int32_t effect, int32_t sign) {
    if (!checkSuccess(value(0))) return;
    const CardList targets = side.chooseCardsInField(value(2), nullptr);
    if (targets.empty() || !checkSkillCondition()) return;
    const int32_t luck = owner->luck >= 0 && owner->luck <= 5 ? owner->luck : 0;
    const int32_t die = luck + static_cast<int32_t>(logic().rollIndex(6 - luck)) + 1;
    playSkillNameEffect();
    post(dieEvent, owner, targets, die);
    announce(effect, owner, targets);
    for (BattleCard* target : targets) target->attackChange(sign * die * value(1));
  }
};

struct ActiveSkillLuckPower : DicePower {
  void act() override { throwDie(own(), event::Lucky, event::AttackChanged, 1); }
};

struct ActiveSkillUnluckPower : DicePower {
  void act() override { throwDie(enemy(), event::Unlucky, event::AttackDown, -1); }
};

struct ActiveSkillAddShield : ActiveSkill {
  void act() override {
    const CardList targets = chooseTargets();
    if (targets.empty() || !checkSuccess(value(0)) || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::Shield, owner, targets);
    const int32_t shield =
        has(5) ? trunc32(pct(value(4), owner->getHP()) + static_cast<float>(value(1))) : value(1);
    for (BattleCard* target : targets) target->setShield(shield);
  }

  CardList chooseTargets() const {
    switch (value(3)) {
      case 1:
        return own().chooseOneCardHpLowest();
      case 2:
        return own().chooseOneCardAttackHighest();
      default:
        return own().chooseCardsInField(value(2), nullptr);
    }
  }
};

/// Moves attack from enemy cards to the caster.
struct ActiveSkillDrainAttribute : ActiveSkill {
  void act() override {
    const CardList targets = enemy().chooseCardsInField(value(2), nullptr);
    if (targets.empty() || !checkSuccess(value(0)) || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::Drain, owner, targets);
    post(event::AttackChanged, nullptr, owner);
    int32_t total = 0;
    for (BattleCard* target : targets) {
      if (!target->checkCanBeMagic(nullptr, -1, kind->type, value(5) == 1)) continue;
      const int32_t attack = target->getAttack();
      const int32_t drain = std::min(value(4), value(3) == 1 ? share(value(1), attack) : value(1));
      if (attack >= 1) target->attackChange(-drain);
      total += std::min(std::max(attack, 0), drain);
    }
    owner->attackChange(total);
  }
};

/// The caster loses HP, and others gain from it even if it dies.
struct ActiveSkillSacrifice : ActiveSkill {
  void act() override {
    const bool single = value(6) == 1 || value(6) == 2;
    const CardList targets = single ? chooseBest() : chooseRandom();
    // Without the one card it looks for, the sacrifice is in vain.
    if ((targets.empty() && !single) || !checkSkillCondition()) return;
    playSkillNameEffect();
    post(event::Sacrifice, nullptr, owner);
    announce(event::SacrificeGift, owner, targets);
    const int32_t cost =
        trunc32(value(2) != 0 ? pct(value(1), owner->getHP()) : static_cast<float>(value(1)));
    owner->receiveDivineDamage(cost, nullptr);
    const int32_t gift = std::min(value(5), share(value(0), cost));
    for (BattleCard* target : targets) {
      switch (value(3)) {
        case 0:
          target->attackChange(gift);
          break;
        case 1:
          target->receiveHeal(gift);
          break;
        default:
          target->hpMaxChange(gift);
      }
    }
  }

  CardList chooseBest() const {
    return own().chooseOneCardInFiledMoreThenHpAttack(-1, -1, value(6) == 2, owner);
  }
  CardList chooseRandom() const {
    return value(3) == 1 ? own().chooseCardsHpNotFull(value(4), owner)
                         : own().chooseCardsInField(value(4), owner);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 61, .magic = true, .least = 6, .make = makeSkill<ActiveSkillMultiHealEx>},
    {.type = 75, .magic = true, .least = 3, .make = makeSkill<ActiveSkillLuckPower>},
    {.type = 76, .magic = true, .least = 3, .make = makeSkill<ActiveSkillUnluckPower>},
    {.type = 80, .magic = true, .least = 4, .make = makeSkill<ActiveSkillAddShield>},
    {.type = 85, .magic = true, .least = 6, .make = makeSkill<ActiveSkillDrainAttribute>},
    {.type = 93, .magic = true, .least = 7, .make = makeSkill<ActiveSkillSacrifice>},
};

}  // namespace

const SkillKinds kGiftSkills = kKinds;

}  // namespace kelvara
