#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "base/Service.h"
#include "engine/Node.h"

namespace kelvara {

class CardSprite;
class GameEffect;

/// Events of these types play over the whole board.
constexpr bool isHeroCast(int32_t type) { return type >= 500 && type <= 599; }

/// Turns the events of a battle into effects and sounds, one event after the other, and says how
/// long the battle has to wait for them.
class GameEffectManager : public Service<GameEffectManager> {
 public:
  /// A request to play an effect. It retains its nodes: a card may leave the board in the meantime.
  struct GameEffectData {
    RetainRef<Node> node;  // who acts; may be null, and so may targets
    std::vector<RetainRef<Node>> targets;
    int32_t type = 0;  // of the `GameEvent`
    int32_t value = -1;
  };

  /// The highest type that is shown.
  static int32_t lastType();

  /// Plays the effect at once, or queues it while the battle waits for earlier ones.
  void playEffect(GameEffectData request);
  void playEffect(Node* node, std::span<Node* const> targets, int32_t type, int32_t value);
  void playEffect(CardSprite* card, std::span<CardSprite* const> targets, int32_t type,
                  int32_t value);
  /// Lets time pass; to be called every frame while `isWaiting`.
  void exec(float dt);
  /// Drops the queue and the wait.
  void clear();
  /// The parent of effects that must lie above all cards. Set it to null before that node is gone.
  void setAboveEffectNode(Node* node) { aboveEffectNode_ = node; }

  bool isWaiting() const { return waitTime_ > 0.0001f; }
  float getWaitTime() const { return waitTime_; }
  // These convert seconds, or a number of frames, to the battle's speed.
  static float battleSpeedTimeAdjust(float seconds);
  static int battleSpeedFrameAdjust(int frames);

  /// Loads the pictures of the common effects and of the status icons, once.
  void preLoadAllEffects();
  static void preLoadEffect(int32_t type);

  // What the acting card does; none of these makes the battle wait.

  static void playEffectActive(Node* node);
  static void playEffectActiveNormalAttack(Node* node);
  static void playCooperateEffectCaster(Node* node);
  /// The partner's likeness flies to the caster. Null unless both are there.
  static GameEffect* playCooperateEffectCoop(Node* caster, Node* partner);

 private:
  void play(const GameEffectData& request);

  std::deque<GameEffectData> effectQueue_;
  Node* aboveEffectNode_ = nullptr;
  float waitTime_ = 0;
  bool effectsPreloaded_ = false;
};

}  // namespace kelvara
