// The strategies: spells on a whole side. A chance takes a roll for each card, even if certain.

#include "battle/BattleLogic.h"
#include "battle/PrototypeStrategy.h"
#include "config/StrategyConfig.h"

namespace kelvara {
namespace {

struct StrategyDamageAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    post(event::MultiDamage, targets);
    const int32_t damage = value();
    for (BattleCard* target : targets) target->beginReceiveMagicDamage(nullptr, damage);
  }
};

struct StrategyHealAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = own().getAllCardsInField();
    post(event::Heal, targets);
    const int32_t heal = value();
    for (BattleCard* target : targets) target->receiveHeal(heal);
  }
};

/// Puts an affliction on every enemy card whose roll succeeds.
template <int32_t type, int32_t strength = 1>
struct AfflictAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    const int32_t chance = value();
    post(affliction::effectOf(type), targets);
    for (BattleCard* target : targets)
      if (chance >= logic().getRandomValue())
        target->beginReceiveAffliction(type, strength, nullptr, true);
  }
};
using StrategyNoMagicAll = AfflictAll<affliction::NoMagic>;
using StrategyNoAttackAll = AfflictAll<affliction::NoAttack>;
using StrategyNoPassiveAll = AfflictAll<affliction::NoPassive>;
using StrategyStunAll = AfflictAll<affliction::Stun>;
using StrategyWoundAll = AfflictAll<affliction::Wound, 80>;
using StrategyCurseAll = AfflictAll<affliction::Curse>;

struct StrategyAttackDownAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    post(event::AttackDown, targets);
    const int32_t points = value();
    for (BattleCard* target : targets)
      if (target->checkCanBeMagic()) target->addAttackBonusOneTurn(-points);
  }
};

struct StrategyAttackUpAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = own().getAllCardsInField();
    post(event::AttackUp, targets);
    const int32_t points = value();
    for (BattleCard* target : targets) target->addAttackBonusOneTurn(points);
  }
};

/// This and the next change the damage to a player until the battle ends.
struct StrategyWallDefenceUp : PrototypeStrategy {
  void cast() override { own().changePlayerDamageRate(-value(), true); }
};

struct StrategyWallDefenceDown : PrototypeStrategy {
  void cast() override { enemy().changePlayerDamageRate(value(), true); }
};

struct StrategyRecover : PrototypeStrategy {
  void cast() override {
    const CardList targets = own().chooseCardsAfflicted(BattlePlayer::kPlaces);
    if (targets.empty()) return;
    post(event::Recover, targets);
    const int32_t chance = value();
    for (BattleCard* target : targets)
      if (chance >= logic().getRandomValue()) target->removeAfflictionAllExceptIncreaseDamage();
  }
};

struct StrategyCalmDown : PrototypeStrategy {
  void cast() override {
    const CardList targets = own().getAllCardsInField();
    post(event::Heal, targets);
    for (BattleCard* target : targets) target->removeAffliction(affliction::Stun);
  }
};

/// Summons the card that has to wait longest. If the field is full, it stays in the hand.
struct StrategySpeedUp : PrototypeStrategy {
  void cast() override {
    BattleCard* card = own().chooseOneCardSlowestInHand();
    if (!card) return;
    own().specialSummonCard(card);
    post(event::CardMoved, {}, card);
  }
};

struct StrategyPoisonAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    if (targets.empty()) return;
    post(event::Poison, targets);
    const int32_t strength = value();
    for (BattleCard* target : targets)
      target->beginReceiveAffliction(affliction::Poison, strength, nullptr, true);
  }
};

/// Kills the enemy cards whose HP are not above a limit.
struct StrategyExecuteAll : PrototypeStrategy {
  void cast() override {
    const CardList cards = enemy().getAllCardsInField();
    if (cards.empty()) return;
    const int32_t limit = value();
    CardList weak;
    for (BattleCard* card : cards) {
      if (card->getHP() > limit) continue;
      weak.push_back(card);
      if (card->checkCanBeMagic()) card->receiveDamageExecute();
    }
    post(event::Execute, weak);
  }
};

struct StrategyRepair : PrototypeStrategy {
  void cast() override { own().playerReceiveHeal(value()); }
};

/// Lends a skill to every card on the side's field, until the side's next turn.
struct PrototypeAddSkillStrategy : PrototypeStrategy {
  void cast() override {
    const int32_t strength = value();
    for (BattleCard* card : own().getAllCardsInField())
      card->addStrategySkill(config->skillId, strength, config->skillValueSlot);
  }
};

constexpr StrategyKind kKinds[] = {
    {.type = 1, .make = makeStrategy<StrategyDamageAll>},
    {.type = 2, .make = makeStrategy<StrategyHealAll>},
    {.type = 3, .make = makeStrategy<StrategyNoMagicAll>},
    {.type = 4, .make = makeStrategy<StrategyNoAttackAll>},
    {.type = 5, .make = makeStrategy<StrategyAttackDownAll>},
    {.type = 6, .make = makeStrategy<StrategyAttackUpAll>},
    {.type = 7, .make = makeStrategy<StrategyWallDefenceUp>},
    {.type = 8, .make = makeStrategy<StrategyWallDefenceDown>},
    {.type = 9, .make = makeStrategy<StrategyRecover>},
    {.type = 10, .make = makeStrategy<StrategyCalmDown>},
    {.type = 11, .make = makeStrategy<StrategySpeedUp>},
    {.type = 12, .make = makeStrategy<StrategyPoisonAll>},
    {.type = 13, .make = makeStrategy<StrategyExecuteAll>},
    {.type = 14, .make = makeStrategy<StrategyRepair>},
    {.type = 15, .make = makeStrategy<StrategyNoPassiveAll>},
    {.type = 16, .make = makeStrategy<StrategyStunAll>},
    {.type = 17, .make = makeStrategy<StrategyWoundAll>},
    {.type = 18, .make = makeStrategy<StrategyCurseAll>},
    {.type = 20, .make = makeStrategy<PrototypeAddSkillStrategy>},
};

}  // namespace

const std::span<const StrategyKind> kStrategies = kKinds;

}  // namespace kelvara
