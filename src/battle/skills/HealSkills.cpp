// Heals, revivals, and skills on the players themselves.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Heals one card of the side whose turn it is.
struct ActiveSkillSingleHeal : ActiveSkill {
  enum { Amount, AttackShare, Chance, Choice };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const BattlePlayer& side = *logic().getPlayerCurrent();
    const bool random = gives(Choice) && value(Choice) == 0;
    const CardList target =
        random ? side.chooseCardsBetweenHPpercent(1, 0, 99) : side.chooseOneCardHpLowestPercent();
    if (target.empty() || target.front()->isFullHp() || !beginCast(event::Heal, target)) return;
    target.front()->receiveHeal(hit(value(Amount), value(AttackShare)));
  }
};

/// Heals all cards of its side that need it.
struct ActiveSkillHealAll : ActiveSkill {
  enum { Amount, AttackShare, Chance };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    CardList targets;
    for (BattleCard* card : own().getAllCardsInField())
      if (!card->isFullHp()) targets.push_back(card);
    if (targets.empty() || !beginCast()) return;
    if (config->effect == event::HealAllCast) {
      post(event::HealAllCast, nullptr, owner);
      post(event::HealAllTargets, nullptr, targets);
      post(event::Refresh, nullptr, targets);
    } else {
      announce(event::Heal, owner, targets);
    }
    const int32_t heal = hit(value(Amount), value(AttackShare));
    for (BattleCard* target : targets) target->receiveHeal(heal);
  }
};

struct ActiveSkillHealSelf : ActiveSkill {
  enum { Amount, Chance, InPercent };
  void act() override {
    if (!checkSuccess(value(Chance)) || owner->isFullHp() || !beginCast(event::Heal, owner)) return;
    owner->receiveHeal(value(InPercent) == 1 ? share(value(Amount), owner->getMaxHP())
                                             : value(Amount));
  }
};

/// Puts dead cards back into the deck, to be drawn next.
struct ActiveSkillReviveToDeck : ActiveSkill {
  enum { Chance, Choice, Count };
  void act() override {
    if (!checkSuccess(value(Chance)) || !gives(Count)) return;
    CardList revived;
    for (BattleCard* card : chooseDead())
      if (!card->has(affliction::Curse)) revived.push_back(card);
    if (revived.empty() || !beginCast()) return;
    for (BattleCard* card : revived) {
      announce(event::Revive, nullptr, card);
      own().reviveCardToDeck(card);
    }
  }

  CardList chooseDead() const {
    switch (value(Choice)) {
      case 1:
        return own().chooseCardsInDiedOfCountry(value(Count), owner->country, owner);
      case 2:
        return own().chooseCardsInDiedOfSex(value(Count), owner->female, owner);
      default:
        return own().chooseCardsInDied(value(Count), owner);
    }
  }
};

/// Frees cards of its side from their afflictions.
struct ActiveSkillRecover : ActiveSkill {
  enum { Chance, Count, Choice };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = chooseTargets();
    if (targets.empty() || !beginCast()) return;
    announce(event::Recover, nullptr, targets);
    for (BattleCard* target : targets) target->removeAfflictionAllExceptIncreaseDamage();
  }

  CardList chooseTargets() const {
    if (value(Choice) == 1) return own().chooseCardsAfflicted(value(Count));
    BattleCard* card = value(Choice) == 0 ? owner : own().chooseOneCardAttackHighest();
    return card && card->isAfflicted() ? card : nullptr;
  }
};

/// Heals the caster's player.
struct ActiveSkillRepair : ActiveSkill {
  enum { Amount, InPercent };
  void act() override {
    const int32_t most = own().getPlayerMaxHP();
    if (own().getPlayerHP() >= most || !beginCast()) return;
    announce(event::PlayerHealed, owner, {});
    own().playerReceiveHeal(value(InPercent) == 1 ? share(value(Amount), most) : value(Amount));
  }
};

/// Hurts the enemy player, whatever cards stand in the way.
struct ActiveSkillAttackWall : ActiveSkill {
  enum { Damage, Chance, InPercent };
  void act() override {
    if (!checkSuccess(value(Chance)) || !beginCast()) return;
    post(event::WallAttack, owner, {});
    const int32_t damage =
        value(InPercent) == 1 ? share(value(Damage), owner->getAttack()) : value(Damage);
    logic().addCardDamageTemp({CardDamageTemp::ToEnemyPlayer, damage, owner});
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 50, .magic = true, .least = 3, .make = makeSkill<ActiveSkillSingleHeal>},
    {.type = 51, .magic = true, .least = 3, .make = makeSkill<ActiveSkillHealAll>},
    {.type = 52, .magic = true, .least = 2, .make = makeSkill<ActiveSkillHealSelf>},
    {.type = 53, .magic = true, .least = 2, .make = makeSkill<ActiveSkillReviveToDeck>},
    {.type = 54, .magic = true, .least = 3, .make = makeSkill<ActiveSkillRecover>},
    {.type = 55, .magic = true, .least = 1, .make = makeSkill<ActiveSkillRepair>},
    {.type = 56, .magic = true, .least = 2, .make = makeSkill<ActiveSkillAttackWall>},
};

}  // namespace

const SkillKinds kHealSkills = kKinds;

}  // namespace kelvara
