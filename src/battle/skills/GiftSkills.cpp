// Heals, power-ups, shields, drains and sacrifices among cards.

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

/// Raises attack or maximum HP of its caster, of the strongest own card or of random ones.
struct PowerGift : ActiveSkill {
  CardList chooseOwnCards(int32_t mode, int32_t n) const {
    if (mode == 0) return owner;
    return mode == 1 ? own().chooseCardsInField(n, nullptr) : own().chooseOneCardAttackHighest();
  }
  static void give(const CardList& targets, bool hp, int32_t points) {
    for (BattleCard* target : targets)
      hp ? target->hpMaxChange(points) : target->attackChange(points);
  }
};

/// Once for every other card of the side, wherever it is.
struct ActiveSkillPowerupUnity : PowerGift {
  void act() override {
    const CardList targets = chooseOwnCards(value(5), value(4));
    const CardList others = value(3) == 1 ? own().chooseSameCountryAllCards(owner->country, owner)
                                          : own().chooseAllCards(owner);
    if (targets.empty() || !checkSkillCondition()) return;
    const bool hp = value(2) != 0;
    if (!hp) playSkillNameEffect();
    announce(hp ? event::MaxHpUp : event::AttackChanged, nullptr, targets);
    const int32_t base = hp ? owner->getHPBase() : owner->getAttackBase();
    const int32_t each = value(1) != 0 ? share(value(0), base) : value(0);
    give(targets, hp, static_cast<int32_t>(others.size()) * each);
  }
};

/// Pays off when the enemy has conjured cards.
struct ActiveSkillPowerupByConjure : PowerGift {
  void act() override {
    const CardList found = enemy().chooseConjureCardsInField(value(3), nullptr);
    if (found.empty() || !checkSkillCondition()) return;
    const bool hp = value(2) == 1;
    const int32_t points = trunc32(amount(hp, found.size()) * static_cast<float>(starFactor()));
    const CardList targets = chooseOwnCards(value(4), value(3));
    give(targets, hp, points);
    if (targets.empty()) return;
    playSkillNameEffect();
    announce(hp ? event::MaxHpUp : event::AttackChanged, nullptr, targets);
  }

  float amount(bool hp, size_t found) const {
    if (value(1) == 1) return pct(value(0), hp ? owner->getHPBase() : owner->getAttackBase());
    return static_cast<float>(value(1) == 0 ? value(0) : value(0) * static_cast<int32_t>(found));
  }
};

/// Pays off when a field holds few cards, or many.
struct ActiveSkillPowerupByNum : ActiveSkill {
  void act() override {
    const auto count = static_cast<int32_t>((value(6) != 0 ? own() : enemy()).fieldCards.size());
    if (value(5) == 0 && count > value(0)) return;
    if (value(5) == 1 && count < value(0)) return;
    if (!checkSkillCondition()) return;
    playSkillNameEffect();
    announce(value(4) == 1 ? event::MaxHpUp : event::AttackChanged, nullptr, owner);
    if (value(4) != 0) {
      owner->hpMaxChange(amount(owner->getHP(), owner->getHPBase()));
    } else {
      owner->attackChange(amount(owner->getAttack(), owner->getAttackBase()));
    }
  }

  int32_t amount(int32_t current, int32_t base) const {
    return std::min(value(2) == 1 ? share(value(1), current) : value(1), (value(3) - 1) * base);
  }
};

struct ActiveSkillAddShield : ActiveSkill {
  void act() override {
    const CardList targets = chooseTargets();
    if (targets.empty() || !checkSuccess(value(0)) || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::Shield, owner, targets);
    const int32_t shield = trunc32(pct(value(4), owner->getHP()) + static_cast<float>(value(1)));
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
    const int32_t cost = value(2) != 0 ? share(value(1), owner->getHP()) : value(1);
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
    {.type = 61, .magic = true, .least = 6, .make = make<ActiveSkillMultiHealEx>},
    {.type = 75, .magic = true, .least = 3, .make = make<ActiveSkillLuckPower>},
    {.type = 76, .magic = true, .least = 3, .make = make<ActiveSkillUnluckPower>},
    {.type = 79, .magic = true, .least = 6, .make = make<ActiveSkillPowerupUnity>},
    {.type = 80, .magic = true, .least = 4, .make = make<ActiveSkillAddShield>},
    {.type = 84, .least = 7, .make = make<ActiveSkillPowerupByNum>},
    {.type = 85, .magic = true, .least = 6, .make = make<ActiveSkillDrainAttribute>},
    {.type = 93, .magic = true, .least = 7, .make = make<ActiveSkillSacrifice>},
    {.type = 103, .magic = true, .least = 5, .make = make<ActiveSkillPowerupByConjure>},
};

}  // namespace

const SkillKinds kGiftSkills = kKinds;

}  // namespace kelvara
