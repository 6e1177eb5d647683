#pragma once

#include <cstdint>
#include <utility>

#include "engine/Node.h"

namespace kelvara {

class CardSprite;

/// The scale of a card on the board. Effects that enlarge a card return it to this scale.
constexpr float kBoardCardScale = 0.375f;

/// Something that is shown on a card, a player or the whole board for a while, and then removes
/// itself. It starts at the centre of its target, which may be null.
class GameEffect : public Node {
 public:
  template <class Effect, class... Args>
  static Effect* create(Node* target, Args... arguments) {
    auto* effect = new Effect(target, arguments...);
    releaseLater(effect);
    return effect;
  }

  /// Sets the time that is left, in seconds at a speed ratio of 1.
  void setLifeTime(float seconds) { lifeTime = battleSpeedTimeAdjust(seconds); }
  /// Adds the effect to a node other than its target, and keeps the target alive as long as the
  /// effect. To add it to the target itself, `addChild` is enough.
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
  /// The target, when it is a card whose numbers this effect updates.
  CardSprite* cardToRefresh() const { return refreshCard ? card() : nullptr; }

  float lifeTime = 1;  // seconds that are left

 private:
  void exec(float dt);

  bool firstTickDone_ = false;
  Node* target_;          // the parent, or held below
  RetainRef<Node> held_;  // never the parent: the two would keep each other alive
};

}  // namespace kelvara
