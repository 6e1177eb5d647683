#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The settings. Each is saved as soon as it is switched.
class ConfigLayer : public ReturnLayer {
 public:
  ConfigLayer() : ReturnLayer(LayerId::Config, LayerId::Menu, "tlt_settings") {}
  bool init() override;
  void onEnter() override;

  void showSwitches();
};

}  // namespace kelvara
