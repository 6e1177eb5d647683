// Heals, dice, shields, drains and sacrifices among cards.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Heals by points, or by a share of each card's HP up to a limit.
struct ActiveSkillMultiHealEx : ActiveSkill {
  enum { Amount, Count, Chance, InPercent, Cap, AttackShare };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseCardsHpNotFull(value(Count), nullptr);
    if (!beginCast(event::Heal, targets)) return;
    for (BattleCard* target : targets)
      target->receiveHeal(value(InPercent) != 0
                              ? std::min(value(Cap), share(value(Amount), target->getMaxHP()))
                              : hit(value(Amount), value(AttackShare)));
  }
};

/// A die decides how much the attack changes. It never shows less than the caster's luck plus one.
struct DicePower : ActiveSkill {
  enum { Chance, PerPip, Count };
  void throwDie(BattlePlayer& side, int32_t dieEvent, int32_t effect, int32_t sign) {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = side.chooseCardsInField(value(Count), nullptr);
    if (targets.empty() || !checkSkillCondition()) return;
    const int32_t luck = owner->luck >= 0 && owner->luck <= 5 ? owner->luck : 0;
    const int32_t die = luck + static_cast<int32_t>(logic().rollIndex(6 - luck)) + 1;
    playSkillNameEffect();
    post(dieEvent, owner, targets, die);
    announce(effect, owner, targets);
    for (BattleCard* target : targets) target->attackChange(sign * die * value(PerPip));
  }
};

struct ActiveSkillLuckPower : DicePower {
  void act() override { throwDie(own(), event::Lucky, event::AttackChanged, 1); }
};

struct ActiveSkillUnluckPower : DicePower {
  void act() override { throwDie(enemy(), event::Unlucky, event::AttackDown, -1); }
};

struct ActiveSkillAddShield : ActiveSkill {
  enum { Chance, Amount, Count, Choice, HpShare };
  void act() override {
    const CardList targets = chooseTargets();
    if (targets.empty() || !checkSuccess(value(Chance))) return;
    if (!beginCast(event::Shield, targets)) return;
    const int32_t shield =
        gives(HpShare)
            ? trunc32(pct(value(HpShare), owner->getHP()) + static_cast<float>(value(Amount)))
            : value(Amount);
    for (BattleCard* target : targets) target->setShield(shield);
  }

  CardList chooseTargets() const {
    switch (value(Choice)) {
      case 1:
        return own().chooseOneCardHpLowest();
      case 2:
        return own().chooseOneCardAttackHighest();
      default:
        return own().chooseCardsInField(value(Count), nullptr);
    }
  }
};

/// Moves attack from enemy cards to the caster.
struct ActiveSkillDrainAttribute : ActiveSkill {
  enum { Chance, Amount, Count, InPercent, Cap, PastWards };
  void act() override {
    const CardList targets = enemy().chooseCardsInField(value(Count), nullptr);
    if (targets.empty() || !checkSuccess(value(Chance))) return;
    if (!beginCast(event::Drain, targets)) return;
    post(event::AttackChanged, nullptr, owner);
    int32_t total = 0;
    for (BattleCard* target : targets) {
      if (!reaches(*target, value(PastWards) == 1)) continue;
      const int32_t attack = target->getAttack();
      const int32_t drain = std::min(
          value(Cap), value(InPercent) == 1 ? share(value(Amount), attack) : value(Amount));
      if (attack >= 1) target->attackChange(-drain);
      total += std::min(std::max(attack, 0), drain);
    }
    owner->attackChange(total);
  }
};

/// The caster loses HP, and others gain from it even if it dies.
struct ActiveSkillSacrifice : ActiveSkill {
  enum { PassedOn, Price, InPercent, Gift, Count, Cap, Choice };
  void act() override {
    const bool single = value(Choice) == 1 || value(Choice) == 2;
    const CardList targets = single ? chooseBest() : chooseRandom();
    // When it looks for one particular card and finds none, the caster pays all the same.
    if ((targets.empty() && !single) || !beginCast()) return;
    post(event::Sacrifice, nullptr, owner);
    announce(event::SacrificeGift, owner, targets);
    const int32_t cost = trunc32(value(InPercent) != 0 ? pct(value(Price), owner->getHP())
                                                       : static_cast<float>(value(Price)));
    owner->receiveDivineDamage(cost);
    const int32_t gift = std::min(value(Cap), share(value(PassedOn), cost));
    for (BattleCard* target : targets) {
      switch (value(Gift)) {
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
    return own().chooseOneCardInFiledMoreThenHpAttack(-1, -1, value(Choice) == 2, owner);
  }
  CardList chooseRandom() const {
    return value(Gift) == 1 ? own().chooseCardsHpNotFull(value(Count), owner)
                            : own().chooseCardsInField(value(Count), owner);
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
