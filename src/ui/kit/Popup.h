#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// A layer above a screen, removed when that is left. The lists below it in the same touch band
/// don't scroll meanwhile.
class Popup : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
