// Skills that raise the attack of their caster, or the values of its side.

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

struct PowerupSkill : ActiveSkill {
  CardList chooseOwn(int32_t choice, int32_t count) const {
    if (choice == 0) return owner;
    if (choice == 1) return own().chooseCardsInField(count, nullptr);
    return own().chooseOneCardAttackHighest();
  }

  /// The values from the third on tell what rises, and on how many and which cards.
  void raise(int32_t points) {
    const bool hp = value(2) == 1;
    const CardList targets = chooseOwn(value(4), value(3));
    if (targets.empty()) return;
    for (BattleCard* target : targets)
      hp ? target->hpMaxChange(points) : target->attackChange(points);
    playSkillNameEffect();
    announce(hp ? event::MaxHpUp : event::AttackChanged, nullptr, targets);
  }
};

/// Raises the attack or maximum HP of own cards.
struct ActiveSkillPowerup : PowerupSkill {
  void act() override {
    if (!checkSkillCondition()) return;
    const int32_t base = value(2) == 1 ? owner->getHPBase() : owner->getAttackBase();
    raise((value(1) != 0 ? share(value(0), base) : value(0)) * starFactor());
  }
};

/// The same by a share of the caster's HP.
struct ActiveSkillPowerupByHP : PowerupSkill {
  void act() override {
    if (!checkSuccess(value(1)) || !checkSkillCondition()) return;
    raise(trunc32(pct(value(0), owner->getHP()) * static_cast<float>(starFactor())));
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
    for (BattleCard* target : targets) target->attackChange(dead * value(0));
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 40, .sortOrder = 100, .least = 2, .make = make<ActiveSkillCritical>},
    {.type = 41, .sortOrder = 100, .least = 2, .make = make<ActiveSkillSiege>},
    {.type = 42, .least = 3, .make = make<ActiveSkillSuppress>},
    {.type = 43, .magic = true, .least = 5, .make = make<ActiveSkillPowerup>},
    {.type = 44, .magic = true, .least = 5, .make = make<ActiveSkillPowerupByHP>},
    {.type = 57, .sortOrder = 100, .least = 2, .make = make<ActiveSkillBerserk>},
    {.type = 58, .magic = true, .least = 4, .make = make<ActiveSkillPowerupByTomb>},
};

}  // namespace

const SkillKinds kPowerUpSkills = kKinds;

}  // namespace kelvara
