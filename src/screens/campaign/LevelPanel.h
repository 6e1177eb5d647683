#pragma once

#include "ui/kit/Furniture.h"

// What the popup of a level and that of its replays have in common.

namespace kelvara {

constexpr Element kLevelPanel = picture("UI/Scene/img_msnBg.png", {0, 95}).anchor({0, 0});

constexpr auto levelFrames(int back) {
  return table(sideFrames(798, {1, 1.12f}), kTitleGround.at({320, 695}).anchor({0.5f, 0}),
               backButton(back).at({22, 725}).anchor({0, 0.5f}));
}

/// The number in the names of the pictures that come in a colour for each difficulty.
constexpr int pictureOfDifficulty(int index) { return index == 1 || index == 2 ? index + 1 : 1; }

}  // namespace kelvara
