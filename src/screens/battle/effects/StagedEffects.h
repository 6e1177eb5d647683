#pragma once

#include "screens/battle/effects/GameEffect.h"

// The effects that do more than show a picture: they come in steps, move their card, or depend on
// a number. `GameEffect::create<GameEffectDie>(card, 3)` makes one.

namespace kelvara {

/// Lifts the acting card for as long as the effect lasts.
class GameEffectActive : public GameEffect {
 public:
  explicit GameEffectActive(Node* target);
  void onExit() override;
};

/// Fades its target.
struct GameEffectCardDie : GameEffect {
  explicit GameEffectCardDie(Node* target);
};

/// A blow that lands after the attacker's swing; only then do the card's numbers change.
class GameEffectNormalAttack : public GameEffect {
 public:
  explicit GameEffectNormalAttack(Node* target);

 private:
  void execFirstTime() override {}
  void startEffect(float);
};

/// The attacker's swing.
class GameEffectNormalAttackCast : public GameEffect {
 public:
  explicit GameEffectNormalAttackCast(Node* target);

 private:
  void startEffect(float);
};

class GameEffectSkillSplashAttack : public GameEffect {
 public:
  /// `kind` is -1 for a card beside the one that is hit.
  GameEffectSkillSplashAttack(Node* target, int32_t kind);

 private:
  void execFirstTime() override {}
  void startEffect(float);

  bool main_;
};

/// Plays on a card that leaves for the tomb.
class GameEffectDie : public GameEffect {
 public:
  /// The delay is in tenths of a second, whatever the battle's speed.
  GameEffectDie(Node* target, int32_t delayTenths);

 private:
  void execFirstTime() override {}
  void startEffect(float);
};

/// A new card steps out of the effect.
struct GameEffectSkillConjure : GameEffect {
  explicit GameEffectSkillConjure(Node* target);
};

/// A new card grows out of a dead one.
struct GameEffectSkillConjure2 : GameEffect {
  explicit GameEffectSkillConjure2(Node* target);
};

/// The card swells until its partners have reached it.
class GameEffectCoopreteCasterEffectNew : public GameEffect {
 public:
  explicit GameEffectCoopreteCasterEffectNew(Node* target);

 private:
  void startEffect(float);
};

/// A glowing likeness of a partner.
struct GameEffectCoopreteEffectNew : GameEffect {
  explicit GameEffectCoopreteEffectNew(Node* target);
};

/// A strategy flies from its icon to the middle of the board. The target must lie at the screen's
/// origin, as it must for the two dice below.
class GameEffectStrategyNew : public GameEffect {
 public:
  /// Added to the id of a strategy that the lower player casts.
  static constexpr int32_t kLowerSide = 100;

  GameEffectStrategyNew(Node* target, int32_t strategyCode);

 private:
  void startEffect(float);
};

struct GameEffectSkillDiceDoom : GameEffect {
  GameEffectSkillDiceDoom(Node* target, int32_t face);
};

struct GameEffectSkillDiceLucky : GameEffect {
  GameEffectSkillDiceLucky(Node* target, int32_t face);
};

struct GameEffectSkillName : GameEffect {
  GameEffectSkillName(Node* target, int32_t skillId);
};

struct GameEffectSkillCombo : GameEffect {
  /// `code` is the damage of one hit times 100, plus the number of hits.
  GameEffectSkillCombo(Node* target, int32_t code);
};

struct GameEffectBoomerang : GameEffect {
  /// The direction of the next hop: 1 is right, 0 is left, and -1 means that this is the last hit.
  GameEffectBoomerang(Node* target, int32_t direction);
};

struct GameEffectSkillSkeleton : GameEffect {
  explicit GameEffectSkillSkeleton(Node* target);
};

}  // namespace kelvara
