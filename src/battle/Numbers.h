#pragma once

#include <cstdint>

#include "base/Truncate.h"

namespace kelvara {

/// `percent` of `x` in single precision. Some rules divide whole numbers by 100 instead, which now
/// and then differs by a point: each keeps its own form, since the server replays the battles.
inline float pct(int32_t percent, int32_t x) {
  return static_cast<float>(percent) / 100.0f * static_cast<float>(x);
}

/// The same, cut to a whole number.
inline int32_t share(int32_t percent, int32_t x) { return trunc32(pct(percent, x)); }

}  // namespace kelvara
