#pragma once

#include <vector>

namespace kelvara {

class Node;

/// Frames add up with rounding: what is due within this many seconds is due now.
constexpr float kTimeTolerance = 1e-4f;

/// The nodes on stage that have actions, or those that have timers, so that a frame never walks the
/// whole tree.
class Scheduler {
 public:
  /// Each node knows its place in the list by `slot`.
  explicit Scheduler(int Node::* slot) : slot_(slot) {}

  void add(Node* node);
  void remove(Node* node);
  void run(void (Node::*step)(float), float dt);

 private:
  int Node::* const slot_;
  std::vector<Node*> nodes_;  // a place is empty once the node has left, until the next frame
};

}  // namespace kelvara
