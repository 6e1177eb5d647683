#pragma once

#include "ui/widgets/SettingChoice.h"

namespace kelvara {

/// The choice between the two languages. Texts are loaded at the start, so the game starts again.
class UILanguage : public SettingChoice {
 public:
  bool init();
};

}  // namespace kelvara
