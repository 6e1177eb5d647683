#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Node.h"

namespace kelvara {

/// Offers each touch to the registered nodes, lowest priority first and, among equals, the last to
/// register first. Hidden nodes are skipped.
class TouchDispatcher {
 public:
  /// With `swallows`, a touch that `node` claims isn't offered to the nodes after it. A node may
  /// register several times, with different priorities, but claims a touch only once.
  void add(Node* node, int priority, bool swallows);
  /// For a popup whose controls have `priority` and whose lists have `priority - 1`. While it is
  /// shown, lists that registered at `priority - 1` before it get no touches: they would come
  /// before its mask.
  void addCover(Node* node, int priority) { covers_.push_back({node, priority, true, ++asked_}); }
  /// Until `branch` leaves the stage, it and everything in it get no touches. One that is down is
  /// cancelled for them.
  void ignore(Node* branch);
  /// Changes the priority of what `node` has registered at `from`. Among equals, the time of
  /// registering still counts.
  void changePriority(Node* node, int from, int to);
  /// Ends all registrations and claims of `node`. Leaving the stage does so too.
  void remove(Node* node);

  /// Once a finger is down, all others are ignored until it is lifted.
  void began(Point at, int finger = 0);
  void moved(Point at, int finger = 0);
  void ended(Point at, int finger = 0);
  void cancelled();
  bool isDown() const { return down_; }
  /// Turns the mouse wheel, which scrolls the foremost list at that point.
  void wheel(Point at, float way);

  /// To be called when something has appeared, disappeared or moved. Players who keep tapping the
  /// same place haven't noticed yet, so the second tap of a double tap is dropped.
  void viewChanged() { sinceChange_ = 0; }
  /// Whether the last touch was probably meant for what was there before the view changed.
  bool isHasty() const { return isHasty_; }
  void passTime(float seconds);

 private:
  struct Handler {
    Node* node;
    int priority;
    bool swallows;
    uint32_t number;  // ascending, in the order of registering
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
