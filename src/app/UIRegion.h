#pragma once

#include "ui/widgets/SettingChoice.h"

namespace kelvara {

/// Offers the regions. Choosing another one restarts the game.
class UIRegion : public SettingChoice {
 public:
  bool init();
};

}  // namespace kelvara
