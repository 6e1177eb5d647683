#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// Lies above a screen, and goes with the visit that opened it. The lists of its band that lie
/// below it stop scrolling.
class Popup : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
