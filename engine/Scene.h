#pragma once

#include "engine/Node.h"

namespace kelvara {

/// The root of a tree that the director runs. It is scaled about the centre of the design area.
class Scene : public Node {
 public:
  Scene();
  static Scene* create() { return make<Scene>(); }
  /// Nodes that wait outside the design area must not show on the wallpapers, nor be touched there.
  bool clipsChildren() const override { return true; }
};

}  // namespace kelvara
