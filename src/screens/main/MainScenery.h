#pragma once

#include <array>

#include "engine/Node.h"

namespace kelvara {

class Skeleton;

/// The land behind the main screen, by day or by night as the device's own clock has it.
class MainScenery : public Node {
 public:
  bool init();

  /// Whether it is night.
  static bool checkTime();

 private:
  void moveCloud(float dt);
  void execEffect(float dt);

  // Children
  std::array<Node*, 2> clouds_{};
  Skeleton* bird_ = nullptr;
  int ticksToFlight_ = 1;
};

}  // namespace kelvara
