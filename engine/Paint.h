#pragma once

#include "engine/Canvas.h"

namespace kelvara {

/// What a node draws its picture with.
struct Paint {
  Colour colour;
  uint8_t opacity = 255;
  Blend blend = Blend::Normal;
};

/// Draws `part` of the texture, in pixels from its top left, into `place` of the node's space.
void drawPart(Canvas& canvas, const Affine& toWorld, const Texture* texture, const Rect& part,
              const Rect& place, const Paint& paint, bool flipX = false, bool flipY = false);

}  // namespace kelvara
