#pragma once

#include <vector>

namespace kelvara {

class Node;

/// Frames add up with rounding: what is due within this many seconds is due now.
constexpr float kTimeTolerance = 1e-4f;

/// The nodes on stage that have actions or timers, so that a frame never walks the whole tree.
class Scheduler {
 public:
  void runActions(float dt);
  void runTimers(float dt);

 private:
  friend class Node;
  using Slot = int Node::*;

  void add(std::vector<Node*>& nodes, Slot slot, Node* node);
  void remove(std::vector<Node*>& nodes, Slot slot, Node* node);
  template <class Step>
  void run(std::vector<Node*>& nodes, Slot slot, Step step);

  // Each node knows its place; a place is empty once the node has left, until the next frame.
  std::vector<Node*> acting_, timed_;
};

}  // namespace kelvara
