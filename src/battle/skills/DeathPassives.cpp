// Passives that react to a lethal hit on their owner, or to the death of others.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Survives a lethal hit. A card can do so once in each life for every such skill that it has.
struct PassiveSkillFakeDie : PassiveSkill {
  enum { HpLeft };
  void joined() override {
    ++owner->fakeDieCount;
    ++owner->fakeDieLeft;
  }
  void left() override {
    owner->fakeDieCount = std::max(owner->fakeDieCount - 1, 0);
    owner->fakeDieLeft = std::max(owner->fakeDieLeft - 1, 0);
  }
  void onTrigger(BattleCard*) override {
    targets.clear();
    activated = owner->fakeDieLeft > 0;
    if (activated) --owner->fakeDieLeft;
  }
  void act() override {
    if (!activated) return;
    playSkillNameEffect();
    const int32_t hp = value(HpLeft);
    if (hp >= 1) announce(event::Heal, nullptr, owner);
    owner->receiveHeal((hp >= 1 ? hp : owner->getMaxHP()) - owner->getHP());
  }
};

/// Strikes enemies with magic as it dies.
struct PassiveSkillDamageWhenDie : PassiveSkill {
  enum { Damage, Count, Choice, Chance };
  void onTrigger(BattleCard*) override {
    triggerValue = owner->position;  // the dead have none
    activated = !gives(Chance) || chance(value(Chance));
  }
  void act() override {
    if (!activated) return;
    const CardList struck = chooseTargets();
    if (struck.empty() || !checkSkillCondition()) return;
    announce(event::DeathStrike, owner, struck);
    for (BattleCard* target : struck) target->beginReceiveMagicDamage(owner, value(Damage));
  }

  CardList chooseTargets() const {
    switch (value(Choice)) {
      case 0:
        return enemy().findCardByIndex(triggerValue);
      case 1:
        return enemy().chooseCardsInField(value(Count), nullptr);
      default:
        return enemy().chooseOneCardHpLowest();
    }
  }
};

/// Casts a skill from the grave.
struct PassiveSkillDieConjure : PassiveSkill {
  enum { Chance, SkillId };
  void act() override {
    if (owner->state == BattleCard::Dead && chance(value(Chance))) castOnce(value(SkillId));
  }
};

/// Reacts to the deaths of others.
struct DeathResponder : PassiveSkill {
  void joined() override { owner->hasSomeDieTrigger = true; }

  bool isEnemy(const BattleCard* card) const { return card->owner != owner->owner; }
};

/// Raises its owner's attack or HP when an enemy card dies.
struct PassiveSkillPowerupDie : DeathResponder {
  enum { Amount, InPercent, Raised };
  void onTrigger(BattleCard* dead) override { activated = isEnemy(dead) && !owner->isNoPassive(); }
  void act() override {
    if (!activated || owner->state != BattleCard::OnField) return;
    playSkillNameEffect();
    announce(event::DeathPowerup, owner, owner);
    switch (value(Raised)) {
      case 0:
        return owner->attackChange(amount(owner->getAttackBase()));
      case 2:
        return owner->addAttackBonusOneTurn(amount(owner->getAttackBase()));
      default:
        return owner->hpMaxChange(amount(owner->getHPBase()));
    }
  }

  int32_t amount(int32_t base) const {
    return value(InPercent) == 0 ? value(Amount) : share(value(Amount), base);
  }
};

/// Casts a skill when a card dies.
struct PassiveSkillAfteSomeOneDieSkill : DeathResponder {
  enum { Chance, SkillId };
  void onTrigger(BattleCard* dead) override {
    // The ids 0 and 1 are special: 0 ignores the deaths of the side's cards, 1 those of enemies.
    activated = !owner->isNoPassive() && value(SkillId) != (isEnemy(dead) ? 1 : 0);
  }
  void act() override {
    if (activated && checkSuccess(value(Chance))) castOnce(value(SkillId));
  }
};

using PassiveSkillHelp = PassiveSkill;  // has no effect, but still takes its step

constexpr SkillKind kKinds[] = {
    {.type = 337,
     .trigger = trigger::LethalHit,
     .sortOrder = -100,
     .least = 3,
     .make = makeSkill<PassiveSkillDamageWhenDie>},
    {.type = FakeDieType,
     .trigger = trigger::LethalHit,
     .sortOrder = -500,
     .make = makeSkill<PassiveSkillFakeDie>},
    {.type = 339, .trigger = trigger::LethalHit, .make = makeSkill<PassiveSkillHelp>},
    {.type = 341,
     .trigger = trigger::SomeoneDied,
     .least = 3,
     .make = makeSkill<PassiveSkillPowerupDie>},
    {.type = 346,
     .trigger = trigger::LethalHit,
     .least = 2,
     .make = makeSkill<PassiveSkillDieConjure>},
    {.type = 351,
     .trigger = trigger::SomeoneDied,
     .least = 2,
     .make = makeSkill<PassiveSkillAfteSomeOneDieSkill>},
};

}  // namespace

const SkillKinds kDeathPassives = kKinds;

}  // namespace kelvara
