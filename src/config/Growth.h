#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/Lookup.h"

// Experience curves of cards and strategies. Entry k is what it takes from level k to the next;
// entry 0 is unused.

namespace kelvara {

template <class T>
T growthAt(const std::map<int32_t, std::vector<T>>& curves, int32_t growType, int32_t level) {
  return level >= 1 ? valueOr(findAt(curves, growType, level)) : T{};
}

/// What it takes from level 1 to `level`.
template <class T>
int32_t growthTo(const std::map<int32_t, std::vector<T>>& curves, int32_t growType, int32_t level,
                 auto expOf) {
  const std::vector<T>* curve = findIn(curves, growType);
  int32_t sum = 0;
  for (int32_t i = 1; curve && i < level && i < std::ssize(*curve); ++i) sum += expOf((*curve)[i]);
  return sum;
}

/// What is consumed passes on half of the experience that went into it.
inline int32_t halfOf(int32_t exp) { return static_cast<int32_t>(static_cast<float>(exp) * 0.5f); }

}  // namespace kelvara
