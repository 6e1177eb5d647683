#pragma once

#include <cstdint>

#include "base/Truncate.h"

namespace kelvara {

/// `percent` of `x` in single precision: the one way in which battles take a share of something.
/// Whole numbers and doubles would now and then differ by a point.
inline float pct(int32_t percent, int32_t x) {
  return static_cast<float>(percent) / 100.0f * static_cast<float>(x);
}

/// A share as a whole number.
inline int32_t share(int32_t percent, int32_t x) { return trunc32(pct(percent, x)); }

}  // namespace kelvara
