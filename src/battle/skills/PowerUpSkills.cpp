// Skills that raise the attack of their caster, or the values of its side.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// More attack against the card opposite.
struct ActiveSkillCritical : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(0))) return;
    if (!own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (!checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::AttackUp, owner, owner);
    owner->addAttackBonusOneTurn(share(value(1), owner->getAttack()));
  }
};

/// More attack against the player, when no card stands in the way.
struct ActiveSkillSiege : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(1))) return;
    if (own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (!checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::AttackUp, owner, owner);
    value(2) == 1 ? owner->attackChange(value(0)) : owner->addAttackBonusOneTurn(value(0));
  }
};

/// More attack against cards of one country.
struct ActiveSkillSuppress : ActiveSkill {
  void act() override {
    const BattleCard* opposite = own().findOppositeCard(owner);
    if (!opposite || opposite->country != value(1) || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::AttackUp, owner, owner);
    owner->addAttackBonusOneTurn(value(2) != 0 ? share(value(0), owner->getAttack()) : value(0));
  }
};

/// More attack the more HP the caster has lost.
struct ActiveSkillBerserk : ActiveSkill {
  void act() override {
    if (!own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (owner->getHPPercent() >= 0.9999f || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::AttackUp, owner, owner);
    const float lost = 1.0f - owner->getHPPercent(), factor = static_cast<float>(value(0));
    owner->addAttackBonusOneTurn(
        trunc32(value(1) != 0 ? lost * factor * static_cast<float>(owner->getAttack())
                              : lost * 100.0f * factor));
  }
};

/// Raises attack or maximum HP of its caster, of random own cards or of the strongest one.
struct PowerupSkill : ActiveSkill {
  CardList chooseOwn(int32_t choice, int32_t count) const {
    if (choice == 0) return owner;
    if (choice == 1) return own().chooseCardsInField(count, nullptr);
    return own().chooseOneCardAttackHighest();
  }
  int32_t base(bool hp) const { return hp ? owner->getHPBase() : owner->getAttackBase(); }
  void show(const CardList& targets, bool hp) const {
    announce(hp ? event::MaxHpUp : event::AttackChanged, nullptr, targets);
  }
  static void give(const CardList& targets, bool hp, int32_t points) {
    for (BattleCard* target : targets)
      hp ? target->hpMaxChange(points) : target->attackChange(points);
  }

  // For the kinds whose values from the third on tell what rises, on how many and on which cards.
  bool raisesHp() const { return value(2) == 1; }
  void raise(int32_t points) const {
    const CardList targets = chooseOwn(value(4), value(3));
    if (targets.empty()) return;
    give(targets, raisesHp(), points);
    playSkillNameEffect();
    show(targets, raisesHp());
  }
  int32_t byStars(float points) const { return trunc32(points * static_cast<float>(starFactor())); }
};

/// By a fixed amount, or by a share of the caster's base value.
struct ActiveSkillPowerup : PowerupSkill {
  void act() override {
    if (!checkSkillCondition()) return;
    raise((value(1) != 0 ? share(value(0), base(raisesHp())) : value(0)) * starFactor());
  }
};

/// By a share of the caster's HP.
struct ActiveSkillPowerupByHP : PowerupSkill {
  void act() override {
    if (!checkSuccess(value(1)) || !checkSkillCondition()) return;
    raise(byStars(pct(value(0), owner->getHP())));
  }
};

/// Raises the attack of own cards for each card in a tomb.
struct ActiveSkillPowerupByTomb : PowerupSkill {
  void act() override {
    const int32_t dead = (value(3) == 0 ? own() : enemy()).getDiedCardAmount();
    if (dead == 0 || !checkSkillCondition()) return;
    const CardList targets = chooseOwn(value(2), value(1));
    playSkillNameEffect();
    announce(event::AttackChanged, owner, targets);
    give(targets, false, dead * value(0));
  }
};

/// Once for every other card of the side, wherever it is.
struct ActiveSkillPowerupUnity : PowerupSkill {
  void act() override {
    const CardList targets = chooseOwn(value(5), value(4));
    const CardList others = value(3) == 1 ? own().chooseSameCountryAllCards(owner->country, owner)
                                          : own().chooseAllCards(owner);
    if (targets.empty() || !checkSkillCondition()) return;
    const bool hp = value(2) != 0;
    if (!hp) playSkillNameEffect();
    show(targets, hp);
    const int32_t each = value(1) != 0 ? share(value(0), base(hp)) : value(0);
    give(targets, hp, static_cast<int32_t>(others.size()) * each);
  }
};

/// Pays off when the enemy has conjured cards.
struct ActiveSkillPowerupByConjure : PowerupSkill {
  void act() override {
    const CardList found = enemy().chooseConjureCardsInField(value(3), nullptr);
    if (found.empty() || !checkSkillCondition()) return;
    const int32_t times = value(1) == 0 ? 1 : static_cast<int32_t>(found.size());
    raise(byStars(value(1) == 1 ? pct(value(0), base(raisesHp()))
                                : static_cast<float>(value(0) * times)));
  }
};

/// Pays off when a field holds few cards, or many.
struct ActiveSkillPowerupByNum : PowerupSkill {
  void act() override {
    const auto count = std::ssize((value(6) != 0 ? own() : enemy()).fieldCards);
    if (value(5) == 0 && count > value(0)) return;
    if (value(5) == 1 && count < value(0)) return;
    if (!checkSkillCondition()) return;
    playSkillNameEffect();
    show(owner, value(4) == 1);
    const bool hp = value(4) != 0;  // also for values that show as attack
    const int32_t now = hp ? owner->getHP() : owner->getAttack();
    const int32_t points = value(2) == 1 ? share(value(1), now) : value(1);
    give(owner, hp, std::min(points, (value(3) - 1) * base(hp)));
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 40, .sortOrder = 100, .least = 2, .make = makeSkill<ActiveSkillCritical>},
    {.type = 41, .sortOrder = 100, .least = 2, .make = makeSkill<ActiveSkillSiege>},
    {.type = 42, .least = 3, .make = makeSkill<ActiveSkillSuppress>},
    {.type = 43, .magic = true, .least = 5, .make = makeSkill<ActiveSkillPowerup>},
    {.type = 44, .magic = true, .least = 5, .make = makeSkill<ActiveSkillPowerupByHP>},
    {.type = 57, .sortOrder = 100, .least = 2, .make = makeSkill<ActiveSkillBerserk>},
    {.type = 58, .magic = true, .least = 4, .make = makeSkill<ActiveSkillPowerupByTomb>},
    {.type = 79, .magic = true, .least = 6, .make = makeSkill<ActiveSkillPowerupUnity>},
    {.type = 84, .least = 7, .make = makeSkill<ActiveSkillPowerupByNum>},
    {.type = 103, .magic = true, .least = 5, .make = makeSkill<ActiveSkillPowerupByConjure>},
};

}  // namespace

const SkillKinds kPowerUpSkills = kKinds;

}  // namespace kelvara
