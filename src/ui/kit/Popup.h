#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// A layer above a screen, removed when the player leaves that screen. While it is open, the lists
/// below it in the same touch band don't scroll.
class Popup : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
