#pragma once

#include <cmath>
#include <cstdint>

namespace kelvara {

/// Rounds towards zero and clamps to the range of `int32_t`, as phones do. Out of range, the result
/// of a plain cast would depend on the processor.
inline int32_t trunc32(float x) {
  if (x >= 2147483648.0f) return INT32_MAX;
  if (x < -2147483648.0f) return INT32_MIN;
  return std::isnan(x) ? 0 : static_cast<int32_t>(x);
}

}  // namespace kelvara
