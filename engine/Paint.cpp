#include "engine/Paint.h"

#include <utility>

namespace kelvara {

void drawPart(Canvas& canvas, const Affine& toWorld, const Texture* texture, const Rect& part,
              const Rect& place, const Paint& paint, bool flipX, bool flipY) {
  if (paint.opacity == 0 || place.width == 0 || place.height == 0) return;
  float left = 0, right = 0, top = 0, low = 0;
  if (texture) {
    const float width = static_cast<float>(texture->width());
    const float height = static_cast<float>(texture->height());
    left = part.x / width;
    right = (part.x + part.width) / width;
    top = part.y / height;
    low = (part.y + part.height) / height;
    if (flipX) std::swap(left, right);
    if (flipY) std::swap(top, low);
  }
  const auto corner = [&](float x, float y, float u, float v) {
    return Vertex{toWorld.apply({x, y}), u, v, paint.colour.r, paint.colour.g, paint.colour.b,
                  paint.opacity};
  };
  const float x = place.x, y = place.y, farX = x + place.width, farY = y + place.height;
  canvas.quad(texture,
              {corner(x, y, left, low), corner(farX, y, right, low), corner(farX, farY, right, top),
               corner(x, farY, left, top)},
              paint.blend);
}

}  // namespace kelvara
