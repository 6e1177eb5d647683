#pragma once

#include "ui/scene/Screens.h"

namespace kelvara {

/// The picture behind the patch screen and the login.
class StartBGLayer : public FrameLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  void startAnimation() override;
  void endAnimation() override;
  bool animation1IsEnd() const override { return isStarted_; }

 private:
  bool isStarted_ = true;
};

}  // namespace kelvara
