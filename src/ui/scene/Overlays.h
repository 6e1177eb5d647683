#pragma once

#include "base/Service.h"

namespace kelvara {

/// What lies above all screens and must hear of the server's replies. The plain one shows nothing.
class Overlays : public Service<Overlays> {
 public:
  virtual ~Overlays() = default;
  /// Announces the rewards that the player's new state has unlocked.
  virtual void checkNewReward() {}
  /// After a refusal, when the step that the tutorial waits for will not come.
  virtual void hideTutorial() {}
};

}  // namespace kelvara
