#pragma once

#include <cmath>
#include <cstdint>

namespace kelvara {

/// Cuts towards zero. What is out of range becomes the nearest number that there is, as on the
/// phones; a plain cast would give each processor's own answer.
inline int32_t trunc32(float x) {
  if (x >= 2147483648.0f) return INT32_MAX;
  if (x < -2147483648.0f) return INT32_MIN;
  return std::isnan(x) ? 0 : static_cast<int32_t>(x);
}

}  // namespace kelvara
