#pragma once

#include "engine/Scene.h"

namespace kelvara {

/// Every kind of node in its varieties, on one page: to see at a glance whether the engine draws
/// and moves as it should.
class Gallery : public Scene {
 public:
  static Gallery* create() { return make<Gallery>(); }
  bool init();
};

}  // namespace kelvara
