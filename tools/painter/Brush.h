#pragma once

#include <algorithm>
#include <cmath>
#include <mutex>
#include <numbers>
#include <span>
#include <string_view>
#include <vector>

#include "engine/Picture.h"

namespace kelvara::painter {

constexpr float kPi = std::numbers::pi_v<float>;

/// A colour with parts from 0 to 1.
struct Rgba {
  float r = 0, g = 0, b = 0, a = 1;
  Rgba mix(Rgba other, float share) const {
    const auto blend = [share](float x, float y) { return x + (y - x) * share; };
    return {blend(r, other.r), blend(g, other.g), blend(b, other.b), blend(a, other.a)};
  }
  Rgba fade(float opacity) const { return {r, g, b, a * opacity}; }
};

constexpr Rgba hex(uint32_t rgb, float a = 1) {
  return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255, a};
}

/// The three tones of a material.
struct Palette {
  std::string_view name;
  Rgba light, base, dark;
};
/// The blue one when there is none of that name.
const Palette& palette(std::string_view name);

constexpr Rgba kGold = hex(0xE8B64C), kGoldDark = hex(0x8A5A1E), kGoldLight = hex(0xFFE9A8);
constexpr Rgba kInk = hex(0x0B0F1C), kWhite = hex(0xFFFFFF);

/// Pixels, y down.
struct Spot {
  float x = 0, y = 0;
};

// A shape is a function from a spot to its distance from the edge, negative inside.

inline auto roundBox(float left, float top, float width, float height, float radius) {
  return [=](float x, float y) {
    const float r = std::min({radius, width / 2, height / 2});
    const float dx = std::abs(x - left - width / 2) - width / 2 + r;
    const float dy = std::abs(y - top - height / 2) - height / 2 + r;
    return std::hypot(std::max(dx, 0.0f), std::max(dy, 0.0f)) + std::min(std::max(dx, dy), 0.0f) -
           r;
  };
}
inline auto disc(float cx, float cy, float radius) {
  return [=](float x, float y) { return std::hypot(x - cx, y - cy) - radius; };
}
/// The strip of that width along the inner side of a shape's edge.
template <class Shape>
auto rim(Shape shape, float inset, float width) {
  return [=](float x, float y) {
    const float d = shape(x, y) + inset;
    return std::max(d, -d - width);
  };
}
float distanceToPolygon(std::span<const Spot> corners, float x, float y);

// A fill is a function from a spot to a colour.

inline auto plain(Rgba colour) {
  return [=](float, float) { return colour; };
}
inline auto downwards(Rgba top, Rgba low, float from, float to) {
  return [=](float, float y) {
    return top.mix(low, std::clamp((y - from) / (to - from), 0.0f, 1.0f));
  };
}

Rgba colourOf(const uint8_t* pixel);
void blend(uint8_t* pixel, Rgba colour);
/// Replaces the pixels there with those of `part`, which must fit.
void paste(Picture& picture, const Picture& part, int left, int top);
/// The same, but the picture shows through where `part` is clear.
void layOver(Picture& picture, const Picture& part, int left, int top);

/// Fills the shape, whose edge is `soft` pixels wide.
template <class Shape, class Fill>
void paint(Picture& picture, Shape shape, Fill fill, float soft = 1) {
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      const float cx = static_cast<float>(x) + 0.5f, cy = static_cast<float>(y) + 0.5f;
      const float distance = shape(cx, cy);
      const float cover = std::clamp(0.5f - distance / soft, 0.0f, 1.0f);
      if (cover <= 0) {
        // Nothing of the shape is nearer than that.
        x += static_cast<int>(std::max(0.0f, std::min(distance, 1e4f) - soft));
        continue;
      }
      Rgba colour = fill(cx, cy);
      colour.a *= cover;
      if (colour.a > 0) blend(picture.at(x, y), colour);
    }
}

/// A number from 0 to 1 that depends on its arguments alone.
float noise(int x, int y, uint32_t seed = 0);
uint32_t seedOf(std::string_view text);

/// Rows are painted in parallel, but the engine's fonts aren't thread-safe.
inline std::recursive_mutex fontMutex;

/// Writes one line with a dark edge, centred on (x, y) and shrunk to fit `width`.
void write(Picture& picture, std::string_view text, float x, float y, float size, float width,
           Rgba colour, float edge = 2);

/// Draws a known sign ("star", "sword" ...) within `radius`; false when there is none of that name.
bool drawSign(Picture& picture, std::string_view name, float cx, float cy, float radius, Rgba top,
              Rgba low);

}  // namespace kelvara::painter
