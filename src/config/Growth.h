#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <vector>

// Experience curves of cards and strategies. Entry k is what leads from level k to the next; entry
// 0 is there, but nothing starts from level 0.

namespace kelvara {

template <class T>
T growthAt(const std::map<int32_t, std::vector<T>>& curves, int32_t growType, int32_t level) {
  const auto curve = curves.find(growType);
  const bool known =
      curve != curves.end() && level >= 1 && static_cast<size_t>(level) < curve->second.size();
  return known ? curve->second[level] : T{};
}

/// What it took to come to `level` from level 1.
template <class T>
int32_t growthTo(const std::map<int32_t, std::vector<T>>& curves, int32_t growType, int32_t level,
                 auto expOf) {
  const auto curve = curves.find(growType);
  if (curve == curves.end()) return 0;
  const int32_t end = static_cast<int32_t>(std::min<size_t>(curve->second.size(), INT32_MAX));
  int32_t sum = 0;
  for (int32_t i = 1; i < std::min(level, end); ++i) sum += expOf(curve->second[i]);
  return sum;
}

/// Half of what went into something comes back when it is consumed.
inline int32_t halfOf(int32_t exp) { return static_cast<int32_t>(static_cast<float>(exp) * 0.5f); }

}  // namespace kelvara
