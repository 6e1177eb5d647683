// Skills that raise the attack of their caster, or the values of its side.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// More attack against the card opposite.
struct ActiveSkillCritical : ActiveSkill {
  enum { Chance, AttackShare };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    if (!own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (!beginCast(event::AttackUp, owner)) return;
    owner->addAttackBonusOneTurn(share(value(AttackShare), owner->getAttack()));
  }
};

/// More attack against the player, when no card stands in the way.
struct ActiveSkillSiege : ActiveSkill {
  enum { Amount, Chance, ForGood };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    if (own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (!beginCast(event::AttackUp, owner)) return;
    value(ForGood) == 1 ? owner->attackChange(value(Amount))
                        : owner->addAttackBonusOneTurn(value(Amount));
  }
};

/// More attack against cards of one country.
struct ActiveSkillSuppress : ActiveSkill {
  enum { Amount, Country, InPercent };
  void act() override {
    const BattleCard* opposite = own().findOppositeCard(owner);
    if (!opposite || opposite->country != value(Country)) return;
    if (!beginCast(event::AttackUp, owner)) return;
    owner->addAttackBonusOneTurn(value(InPercent) != 0 ? share(value(Amount), owner->getAttack())
                                                       : value(Amount));
  }
};

/// More attack the more HP the caster has lost.
struct ActiveSkillBerserk : ActiveSkill {
  enum { Factor, OfAttack };
  void act() override {
    if (!own().findOppositeCard(owner) || !owner->isCardCanAttack()) return;
    if (owner->getHPPercent() >= 0.9999f || !beginCast(event::AttackUp, owner)) return;
    const float lost = 1.0f - owner->getHPPercent(), factor = static_cast<float>(value(Factor));
    owner->addAttackBonusOneTurn(
        trunc32(value(OfAttack) != 0 ? lost * factor * static_cast<float>(owner->getAttack())
                                     : lost * 100.0f * factor));
  }
};

/// Raises the attack or maximum HP of its caster, of random cards of its side or of the strongest.
struct PowerupSkill : ActiveSkill {
  enum { RaisesHp = 2, Count, Choice };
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

  // For kinds whose third to fifth values tell what rises, on how many cards and on which.
  bool raisesHp() const { return value(RaisesHp) == 1; }
  void raise(int32_t points) const {
    const CardList targets = chooseOwn(value(Choice), value(Count));
    if (targets.empty()) return;
    give(targets, raisesHp(), points);
    playSkillNameEffect();
    show(targets, raisesHp());
  }
  int32_t byStars(float points) const { return trunc32(points * static_cast<float>(starFactor())); }
};

/// Raises by a fixed amount, or by a share of the caster's base value.
struct ActiveSkillPowerup : PowerupSkill {
  enum { Amount, InPercent };
  void act() override {
    if (!checkSkillCondition()) return;
    raise((value(InPercent) != 0 ? share(value(Amount), base(raisesHp())) : value(Amount)) *
          starFactor());
  }
};

/// Raises by a share of the caster's HP.
struct ActiveSkillPowerupByHP : PowerupSkill {
  enum { HpShare, Chance };
  void act() override {
    if (!checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    raise(byStars(pct(value(HpShare), owner->getHP())));
  }
};

/// Raises the attack of cards of its side for each card in a tomb.
struct ActiveSkillPowerupByTomb : PowerupSkill {
  enum { Amount, Count, Choice, EnemyTomb };
  void act() override {
    const int32_t dead = (value(EnemyTomb) == 0 ? own() : enemy()).getDiedCardAmount();
    if (dead == 0 || !checkSkillCondition()) return;
    const CardList targets = chooseOwn(value(Choice), value(Count));
    playSkillNameEffect();
    announce(event::AttackChanged, owner, targets);
    give(targets, false, dead * value(Amount));
  }
};

/// Raises by an amount for every other card of the side, wherever it is.
struct ActiveSkillPowerupUnity : PowerupSkill {
  enum { Amount, InPercent, RaisesHp, SameCountry, Count, Choice };
  void act() override {
    const CardList targets = chooseOwn(value(Choice), value(Count));
    const CardList others = value(SameCountry) == 1
                                ? own().chooseSameCountryAllCards(owner->country, owner)
                                : own().chooseAllCards(owner);
    if (targets.empty() || !checkSkillCondition()) return;
    const bool hp = value(RaisesHp) != 0;
    if (!hp) playSkillNameEffect();
    show(targets, hp);
    const int32_t each = value(InPercent) != 0 ? share(value(Amount), base(hp)) : value(Amount);
    give(targets, hp, static_cast<int32_t>(others.size()) * each);
  }
};

/// Pays off when the enemy has conjured cards.
struct ActiveSkillPowerupByConjure : PowerupSkill {
  enum { Amount, Measure, Count = 3 };
  void act() override {
    const CardList found = enemy().chooseConjureCardsInField(value(Count), nullptr);
    if (found.empty() || !checkSkillCondition()) return;
    const int32_t times = value(Measure) == 0 ? 1 : static_cast<int32_t>(found.size());
    raise(byStars(value(Measure) == 1 ? pct(value(Amount), base(raisesHp()))
                                      : static_cast<float>(value(Amount) * times)));
  }
};

/// Pays off when a field holds few cards, or many.
struct ActiveSkillPowerupByNum : PowerupSkill {
  enum { Threshold, Amount, InPercent, CapFactor, RaisesHp, AtLeast, OwnField };
  void act() override {
    const auto count = std::ssize((value(OwnField) != 0 ? own() : enemy()).fieldCards);
    if (value(AtLeast) == 0 && count > value(Threshold)) return;
    if (value(AtLeast) == 1 && count < value(Threshold)) return;
    if (!beginCast()) return;
    show(owner, value(RaisesHp) == 1);
    const bool hp = value(RaisesHp) != 0;  // any value but 0 raises HP, though only 1 shows it
    const int32_t now = hp ? owner->getHP() : owner->getAttack();
    const int32_t points = value(InPercent) == 1 ? share(value(Amount), now) : value(Amount);
    give(owner, hp, std::min(points, (value(CapFactor) - 1) * base(hp)));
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
