#pragma once

#include <vector>

namespace kelvara {

class Node;

/// Frame times add up with rounding errors: what is due within this many seconds is due now.
constexpr float kTimeTolerance = 1e-4f;

/// The nodes on stage that have actions, or those that have timers, so that running these doesn't
/// mean visiting the whole tree.
class Scheduler {
 public:
  /// Each node keeps its index in the list in the member `slot`.
  explicit Scheduler(int Node::* slot) : slot_(slot) {}

  void add(Node* node);
  void remove(Node* node);
  void run(void (Node::*step)(float), float dt);

 private:
  int Node::* const slot_;
  std::vector<Node*> nodes_;  // null where a node has left, until the next frame
};

}  // namespace kelvara
