#pragma once

#include <string_view>

#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

namespace kelvara {

/// The game's colours; a text is white unless its screen says otherwise.
constexpr Colour kGold{249, 191, 0}, kAmber{255, 204, 51}, kLemon{255, 215, 76},
    kYellow{255, 255, 0}, kIvory{240, 235, 216}, kGreen{20, 225, 74}, kSky{0, 190, 240},
    kRed{255, 0, 0}, kBrown{51, 0, 0}, kShadow{2, 3, 8};

/// Gives a text the shadow that labels and button titles have.
Label* shadow(Label* label, Colour colour = kShadow, float size = 1);

/// Puts a picture behind the button, which takes its size. Without pictures of their own, the
/// disabled and selected states show the same one.
void backgrounds(Button* button, std::string_view file, std::string_view disabledFile = {},
                 std::string_view selectedFile = {});

/// The room that a title has on a picture of that size, between its edges.
constexpr Size roomOn(Size picture) { return {picture.width - 12, 0}; }

/// Never null: if the picture is missing, it is a node without a size.
Sprite* sprite(std::string_view file);

}  // namespace kelvara
