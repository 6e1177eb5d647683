#pragma once

#include <algorithm>
#include <cstdint>

namespace kelvara {

/// Points of the design area, y up.
struct Point {
  float x = 0, y = 0;
  constexpr bool operator==(const Point&) const = default;
  constexpr Point operator+(Point p) const { return {x + p.x, y + p.y}; }
  constexpr Point operator-(Point p) const { return {x - p.x, y - p.y}; }
  constexpr Point operator*(float s) const { return {x * s, y * s}; }
};

struct Size {
  float width = 0, height = 0;
  constexpr bool operator==(const Size&) const = default;
  constexpr Size operator*(float s) const { return {width * s, height * s}; }
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  constexpr bool operator==(const Rect&) const = default;
  constexpr bool contains(Point p) const {
    return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height;
  }
  /// The overlap; when there is none, a rectangle of zero or negative size.
  constexpr Rect intersection(const Rect& r) const {
    const float left = std::max(x, r.x), low = std::max(y, r.y);
    return {left, low, std::min(x + width, r.x + r.width) - left,
            std::min(y + height, r.y + r.height) - low};
  }
};

struct Colour {
  uint8_t r = 255, g = 255, b = 255;
  constexpr bool operator==(const Colour&) const = default;
};

constexpr Colour kWhite{255, 255, 255}, kBlack{0, 0, 0};

/// x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  constexpr Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// First `inner`, then this.
  constexpr Affine operator*(const Affine& inner) const {
    return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
            a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  /// The identity for a scale of 0, which has no inverse.
  constexpr Affine inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {};
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  }
};

}  // namespace kelvara
