// Attack bonuses that depend on the card opposite, and stealth.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Raises the caster's attack, depending on the card opposite.
struct Critical : ActiveSkill {
  enum { Amount };
  BattleCard* opposite() const { return own().findOppositeCard(owner); }
  /// The first value, which may be a percentage of the caster's attack.
  int32_t amount(bool percent) const {
    return percent ? share(value(Amount), owner->getAttack()) : value(Amount);
  }
  /// Mode 1 lasts for this turn, 0 for good; any other only shows the effect.
  void raise(bool percent, int32_t mode) {
    if (!beginCast(event::AttackUp, owner)) return;
    if (mode == 1) owner->addAttackBonusOneTurn(amount(percent));
    if (mode == 0) owner->attackChange(amount(percent));
  }
};

struct ActiveSkillCriticalByHp : Critical {
  enum { WhenWeaker = 1 };
  void act() override {
    const BattleCard* other = opposite();
    if (!other) return;
    const int32_t mine = owner->getHP(), theirs = other->getHP();
    if ((value(WhenWeaker) != 0 ? mine < theirs : theirs < mine) && owner->isCardCanAttack())
      raise(true, 1);
  }
};

/// A bonus for every `HpPerStep` HP that the caster has lost.
struct ActiveSkillBerserk2 : Critical {
  enum { HpPerStep, StepBonus, InPercent };
  void act() override {
    if (!opposite() || value(HpPerStep) == 0 || !owner->isCardCanAttack()) return;
    if (owner->getHPPercent() >= 0.9999f || !beginCast(event::AttackUp, owner)) return;
    const int32_t steps = (owner->getMaxHP() - owner->getHP()) / value(HpPerStep);
    const int32_t bonus = value(StepBonus) * steps;
    owner->addAttackBonusOneTurn(value(InPercent) != 0 ? share(bonus, owner->getAttack()) : bonus);
  }
};

struct ActiveSkillCriticalWhenDebuff : Critical {
  enum { InPercent = 1 };
  void act() override {
    const BattleCard* other = opposite();
    if (!other || !other->isAfflicted() || !beginCast()) return;
    announce(event::AttackUp, owner, {});
    owner->addAttackBonusOneTurn(amount(value(InPercent) == 1));
  }
};

struct ActiveSkillCriticalByMale : Critical {
  enum { Sex = 1, InPercent, Duration };
  void act() override {
    const BattleCard* other = opposite();
    const bool female = value(Sex) == 1;
    if (other && other->isFemale() == female) raise(value(InPercent) != 0, value(Duration));
  }
};

struct ActiveSkillCriticalByConjure : Critical {
  enum { InPercent = 1, Duration };
  void act() override {
    const BattleCard* other = opposite();
    if (other && other->isConjureCard()) raise(value(InPercent) != 0, value(Duration));
  }
};

/// Its card's attacks can't be dodged or reduced, and are stronger against cards with skills that
/// would do so.
struct ActiveSkillAttackIgnoreShieldEx : Critical {
  enum { InPercent = 1 };
  void joined() override { owner->ignoreDodge = owner->ignoreReduce = true; }
  void act() override {
    const BattleCard* other = opposite();
    if (other && std::ranges::any_of(other->getSkills(), &PrototypeSkill::isNormalShieldDodgeSkill))
      raise(value(InPercent) == 1, 1);
  }
};

/// Hides its caster until its next turn, in which it strikes harder.
struct ActiveSkillStealth : ActiveSkill {
  enum { Chance, Bonus, InPercent };
  void act() override {
    const int32_t turn = logic().getCurrentTurn();
    if (!owner->isStealth()) {
      if (!checkSuccess(value(Chance)) || !beginCast()) return;
      announce(event::CardDamaged, nullptr, owner);
      owner->stealth = value(Bonus);
      summon = false;  // or the card's turn would skip it
      stealthStartTurn = turn;
    } else if (stealthStartTurn > 0 && stealthStartTurn < turn) {
      post(event::AttackUp, owner, owner);
      owner->addAttackBonusOneTurn(value(InPercent) == 1 ? share(value(Bonus), owner->getAttack())
                                                         : value(Bonus));
      owner->stealth = 0;
      summon = config->summon;
      stealthStartTurn = 0;
    }
  }

  int32_t stealthStartTurn = 0;  // 0 unless this skill hides the card
};

constexpr SkillKind kKinds[] = {
    {.type = 59, .sortOrder = 100, .least = 2, .make = makeSkill<ActiveSkillCriticalByHp>},
    {.type = 70, .sortOrder = 100, .least = 3, .make = makeSkill<ActiveSkillBerserk2>},
    {.type = StealthType, .magic = true, .least = 3, .make = makeSkill<ActiveSkillStealth>},
    {.type = 81, .least = 1, .make = makeSkill<ActiveSkillCriticalWhenDebuff>},
    {.type = 92, .least = 4, .make = makeSkill<ActiveSkillCriticalByMale>},
    {.type = 95, .least = 2, .make = makeSkill<ActiveSkillAttackIgnoreShieldEx>},
    {.type = 102, .least = 3, .make = makeSkill<ActiveSkillCriticalByConjure>},
};

}  // namespace

const SkillKinds kCriticalSkills = kKinds;

}  // namespace kelvara
