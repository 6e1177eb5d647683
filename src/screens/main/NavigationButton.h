#pragma once

#include <string_view>

#include "ui/kit/GameButton.h"

namespace kelvara {

/// How a family of navigation buttons looks.
struct NavigationLook {
  const char* family;       // files are named family, number and _1, _2 (pressed) or _3 (selected)
  bool selectable = false;  // has the picture _3
  float titleX = 0.5f;      // as a fraction of the width
  float titleScale = 1;
};

/// A picture with a painted title at its foot, anchored at its lower left corner.
GameButton* navigationButton(const NavigationLook& look, int picture, std::string_view titleKey);

}  // namespace kelvara
