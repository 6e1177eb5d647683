#pragma once

#include <initializer_list>

#include "engine/Node.h"

namespace kelvara {

/// A node as large as the design area; its lower left corner lies on its position.
class Layer : public Node {
 public:
  Layer();
  static Layer* create() { return make<Layer>(); }
};

/// A layer with pages, of which only the shown one is on stage.
class MultiplexLayer : public Layer {
 public:
  /// Shows the first page, if there is one.
  static MultiplexLayer* create(std::initializer_list<Node*> pages = {}) {
    return make<MultiplexLayer>(pages);
  }
  bool init(std::initializer_list<Node*> pages);

  void addLayer(Node* page);
  /// Pages are numbered from 0, in the order they were added. If `page` is the current one, it
  /// exits and enters again.
  void switchTo(int page);
  int currentPage() const { return current_; }
  Node* layer(int page) const;

 private:
  std::vector<RetainRef<Node>> pages_;
  int current_ = -1;
};

}  // namespace kelvara
