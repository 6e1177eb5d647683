#include "engine/Scheduler.h"

#include "engine/Node.h"

namespace kelvara {

void Scheduler::add(Node* node) {
  if (node->*slot_ >= 0) return;
  node->*slot_ = static_cast<int>(nodes_.size());
  nodes_.push_back(node);
}

void Scheduler::remove(Node* node) {
  if (node->*slot_ < 0) return;
  nodes_[node->*slot_] = nullptr;
  node->*slot_ = -1;
}

void Scheduler::run(void (Node::*step)(float), float dt) {
  // Nodes that join meanwhile have to wait for the next frame.
  const size_t count = nodes_.size();
  for (size_t i = 0; i < count; ++i) {
    if (const RetainRef<Node> node = nodes_[i]) (node->*step)(dt);
  }
  size_t kept = 0;
  for (Node* node : nodes_) {
    if (!node) continue;
    node->*slot_ = static_cast<int>(kept);
    nodes_[kept++] = node;
  }
  nodes_.resize(kept);
}

}  // namespace kelvara
