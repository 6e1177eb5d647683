#include "engine/Layer.h"

#include "engine/Director.h"

namespace kelvara {

Layer::Layer() {
  setContentSize(Director::kDesignSize);
  setIgnoresAnchor(true);
}

bool MultiplexLayer::init(std::initializer_list<Node*> pages) {
  for (Node* page : pages) addLayer(page);
  if (!pages_.empty()) switchTo(0);
  return true;
}

void MultiplexLayer::addLayer(Node* page) {
  if (page) pages_.emplace_back(page);
}

Node* MultiplexLayer::layer(int page) const {
  return page >= 0 && page < static_cast<int>(pages_.size()) ? pages_[page].get() : nullptr;
}

void MultiplexLayer::switchTo(int page) {
  Node* next = layer(page);
  if (!next) return;
  if (Node* shown = layer(current_)) removeChild(shown, false);
  current_ = page;
  addChild(next);
}

}  // namespace kelvara
