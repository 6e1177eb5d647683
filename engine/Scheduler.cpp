#include "engine/Scheduler.h"

#include "engine/Node.h"

namespace kelvara {

void Scheduler::add(std::vector<Node*>& nodes, Slot slot, Node* node) {
  if (node->*slot >= 0) return;
  node->*slot = static_cast<int>(nodes.size());
  nodes.push_back(node);
}

void Scheduler::remove(std::vector<Node*>& nodes, Slot slot, Node* node) {
  if (node->*slot < 0) return;
  nodes[node->*slot] = nullptr;
  node->*slot = -1;
}

template <class Step>
void Scheduler::run(std::vector<Node*>& nodes, Slot slot, Step step) {
  // Nodes that join meanwhile have to wait for the next frame.
  const size_t count = nodes.size();
  for (size_t i = 0; i < count; ++i) {
    if (const RetainRef<Node> node = nodes[i]) step(*node);
  }
  size_t kept = 0;
  for (Node* node : nodes) {
    if (!node) continue;
    node->*slot = static_cast<int>(kept);
    nodes[kept++] = node;
  }
  nodes.resize(kept);
}

void Scheduler::runActions(float dt) {
  run(acting_, &Node::actionSlot_, [dt](Node& node) { node.runActions(dt); });
}

void Scheduler::runTimers(float dt) {
  run(timed_, &Node::timerSlot_, [dt](Node& node) { node.runTimers(dt); });
}

}  // namespace kelvara
