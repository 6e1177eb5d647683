#pragma once

#include "ui/widgets/SettingChoice.h"

namespace kelvara {

/// Offers the regions. The game starts over in another one.
class UIRegion : public SettingChoice {
 public:
  static UIRegion* create() { return make<UIRegion>(); }
  bool init();
};

}  // namespace kelvara
