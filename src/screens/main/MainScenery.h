#pragma once

#include <array>

#include "engine/Node.h"

namespace kelvara {

class Skeleton;

/// The landscape behind the main screen, by day or by night according to the device's clock.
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
