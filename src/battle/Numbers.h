#pragma once

#include <cstdint>

namespace kelvara {

/// `percent` of `x` in single precision: the one way in which battles take a share of something.
/// Whole numbers and doubles would now and then differ by a point.
inline float pct(int32_t percent, int32_t x) {
  return static_cast<float>(percent) / 100.0f * static_cast<float>(x);
}

/// Cuts towards zero; what is out of range becomes the nearest number that there is.
inline int32_t trunc32(float x) {
  if (x >= 2147483648.0f) return INT32_MAX;
  if (x < -2147483648.0f) return INT32_MIN;
  return x == x ? static_cast<int32_t>(x) : 0;
}

/// A share as a whole number.
inline int32_t share(int32_t percent, int32_t x) { return trunc32(pct(percent, x)); }

}  // namespace kelvara
