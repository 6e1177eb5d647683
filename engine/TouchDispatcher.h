#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Node.h"

namespace kelvara {

/// Offers each touch to the nodes that asked for it, lowest priority first; among equals the one
/// that asked last is first. Hidden nodes are passed over.
class TouchDispatcher {
 public:
  /// With `swallows`, a touch that `node` claims reaches nobody after it. A node may ask several
  /// times, with different priorities; it claims a touch once.
  void add(Node* node, int priority, bool swallows);
  /// For a popup whose controls have `priority` and whose lists stand one step before them: while
  /// it is shown, the lists that were there before it don't hear of touches, though they are asked
  /// before its mask is.
  void addCover(Node* node, int priority) { covers_.push_back({node, priority, true, ++asked_}); }
  /// Until `branch` leaves the stage, neither it nor what lies in it hears of touches. The one that
  /// is down is cancelled for them.
  void ignore(Node* branch);
  /// Moves what `node` asked for at `from` to `to`. It keeps its rank among equals.
  void changePriority(Node* node, int from, int to);
  /// Ends all that `node` asked for, and its claims. Leaving the stage does it too.
  void remove(Node* node);

  /// Once a finger is down, all others are ignored until it has left.
  void began(Point at, int finger = 0);
  void moved(Point at, int finger = 0);
  void ended(Point at, int finger = 0);
  void cancelled();
  bool isDown() const { return down_; }
  /// The mouse wheel: it moves the foremost list at that place.
  void wheel(Point at, float way);

  /// What the view shows has come, gone or slid. A player who goes on tapping where he did before
  /// hasn't noticed yet: a second tap that follows as fast as that of a double tap is dropped.
  void viewChanged() { sinceChange_ = 0; }
  /// Whether the last touch was meant for what lay there before the view changed.
  bool isHasty() const { return isHasty_; }
  void passTime(float seconds);

 private:
  struct Handler {
    Node* node;
    int priority;
    bool swallows;
    uint32_t number;  // of asking, ascending
  };
  void insert(const Handler& handler);
  bool isCovered(const Handler& handler) const;
  bool isIgnored(const Node* node) const;
  Node* slidingAround(Node* node) const;
  void offer();
  using Callback = void (Node::*)(const Touch&);
  void tell(Callback callback);

  std::vector<Handler> handlers_, covers_;
  std::vector<Node*> claimers_;  // null for those that have left
  const Node* ignored_ = nullptr;
  uint32_t asked_ = 0;
  Touch touch_;
  int finger_ = 0;
  bool down_ = false, isHasty_ = false;
  static constexpr float kLongAgo = std::numeric_limits<float>::infinity();
  float sinceRelease_ = 0, sinceChange_ = kLongAgo;  // seconds
};

}  // namespace kelvara
