#pragma once

#include "ui/widgets/SettingChoice.h"

namespace kelvara {

/// The choice between the two languages. Texts load at startup, so a change restarts the game.
class UILanguage : public SettingChoice {
 public:
  bool init();
};

}  // namespace kelvara
