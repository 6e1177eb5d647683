#pragma once

#include "ui/widgets/SettingChoice.h"

namespace kelvara {

/// Offers the regions. The game starts over in another one.
class UIRegion : public SettingChoice {
 public:
  bool init();
};

}  // namespace kelvara
