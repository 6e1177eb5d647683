#pragma once

#include "ui/kit/Furniture.h"

namespace kelvara {

/// A popup nearly as large as the screen, with a title and a button that closes it. For a
/// `ShieldedLayer`, which takes the touches: the background is a plain picture, since a `panel`
/// would play the click sound when it is tapped.
template <class... Parts>
constexpr auto largePanel(const char* titleKey, int closeId, const char* closeKey,
                          const Parts&... parts) {
  return table(
      picture(kMaskFile, kCentre),
      picture("UI/Common/img_cmnBgL.png", kCentre)
          .holding(titleBar(titleKey, {320, 825}), sideFrames(890, {1.24f, 1.24f}),
                   button(closeId, closeKey, {22, 795}).look("UI/Common/btn_l.png").anchor({0, 0}),
                   parts...));
}

}  // namespace kelvara
