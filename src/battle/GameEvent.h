#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <utility>

#include "base/Service.h"

namespace kelvara {

class BattleCard;
class BattlePlayer;

/// The events of a battle, by which the screen picks the effects to play. A skill's configuration
/// may replace its main event.
namespace event {
enum Type : int32_t {
  CardHitsPlayer = 0,
  Pierce = 1,  // part of a hit goes through to the player
  PlayerHealed = 2,
  StrategyCastRare = 4,
  NewTurn = 5,
  CooldownChanged = 6,  // of the strategy
  StrategyCastFine = 7,
  StrategyCastPlain = 8,
  WallAttack = 9,
  CardHitsCard = 11,
  CardDamaged = 12,  // or its wait changed
  Refresh = 13,      // the numbers of some cards changed
  CardMoved = 14,

  SingleDamage = 16,
  MultiDamage = 17,
  Burn = 18,
  Stun = 19,
  NoAttack = 20,
  NoMagic = 21,
  AttackUp = 23,
  AttackDown = 24,
  Heal = 26,
  Revive = 27,
  NormalDamageReduced = 28,
  DivineDamage = 30,
  Drain = 31,
  Ward = 33,
  MagicDamageReduced = 36,
  Reflect = 37,
  Fire = 41,
  Execute = 42,
  MaxHpUp = 43,
  Poison = 44,
  Recover = 45,
  Splash = 47,
  AttackChanged = 48,
  RevengeReflect = 49,
  Absorb = 50,
  Wound = 52,
  Curse = 53,
  DeathStrike = 54,
  WaitChanged = 55,
  ChainStart = 56,
  ChainLeft = 57,
  ChainRight = 58,
  NoPassive = 59,
  SkillCopied = 60,
  ValuesCopied = 62,
  Combo = 66,
  Shield = 68,
  ChainHop = 69,
  DeathPowerup = 70,
  Sacrifice = 72,
  SacrificeGift = 73,
  PsychicDamage = 74,

  ChainCast = 135,
  SkillName = 136,  // its value is the id of the skill
  ConditionMet = 300,
  HealAllCast = 400,
  HealAllTargets = 401,
  Unlucky = 550,  // the value is the number thrown, here and in the next
  Lucky = 551,
  BarrageCast = 600,
  Barrage = 601,
  ReflectedOnSelf = 602,
  Conjured = 1000,
  ConjuredFromDead = 1001,
};
}  // namespace event

/// One thing that the player should see, valid only during the call of the listener.
struct GameEvent {
  int32_t type = event::Refresh;
  BattleCard* card = nullptr;            // who acts
  std::span<BattleCard* const> cards{};  // whom it affects
  int32_t value = -1;
  BattlePlayer* player = nullptr;
};

/// Hands the events of battles to one listener. The battle screen listens to `instance()`.
class GameEventManager : public Service<GameEventManager> {
 public:
  using Listener = std::function<void(const GameEvent&)>;

  GameEventManager() = default;
  explicit GameEventManager(Listener listener) : listener_(std::move(listener)) {}

  void setListener(Listener listener) { listener_ = std::move(listener); }
  void post(const GameEvent& event) const {
    if (listener_) listener_(event);
  }

 private:
  Listener listener_;
};

}  // namespace kelvara
