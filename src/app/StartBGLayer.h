#pragma once

#include "ui/scene/Screens.h"

namespace kelvara {

/// The picture behind the patch screen and the login.
class StartBGLayer : public FrameLayer {
 public:
  bool init();
  void onExit() override;

  void startAnimation() override;
  void endAnimation() override;
};

}  // namespace kelvara
