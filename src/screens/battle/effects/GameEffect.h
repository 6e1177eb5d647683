#pragma once

#include <cstdint>
#include <utility>

#include "engine/Node.h"

namespace kelvara {

class CardSprite;

/// The scale of a card on the board, to which effects that make it grow bring it back.
constexpr float kBoardCardScale = 0.375f;

/// Something that is seen on a card, a player or the whole board for a while, and then removes
/// itself. It starts on the middle of its target, which may be null.
class GameEffect : public Node {
 public:
  template <class Effect, class... Args>
  static Effect* create(Node* target, Args... arguments) {
    auto* effect = new Effect(target, arguments...);
    releaseLater(effect);
    return effect;
  }

  /// Seconds at the battle's speed, from now on.
  void setLifeTime(float seconds) { lifeTime = battleSpeedTimeAdjust(seconds); }
  /// Puts the effect on another node than its target, which then can't go before the effect does.
  /// On the target itself a plain `addChild` does it.
  void addAwayFromTarget(Node& parent, int z);

  static float battleSpeedTimeAdjust(float seconds);

  /// Whether the effect brings the numbers of its card up to date.
  bool refreshCard = true;

 protected:
  explicit GameEffect(Node* target);

  /// The first tick: the card's numbers roll to their new values.
  virtual void execFirstTime();

  Node* target() const { return target_; }
  /// The target, when it is a card.
  CardSprite* card() const;
  /// The card, when its numbers are this effect's business.
  CardSprite* cardToRefresh() const { return refreshCard ? card() : nullptr; }

  float lifeTime = 1;  // seconds that are left

 private:
  void exec(float dt);

  bool firstTickDone_ = false;
  Node* target_;          // the parent, or held below
  RetainRef<Node> held_;  // never the parent: the two would keep each other for ever
};

}  // namespace kelvara
