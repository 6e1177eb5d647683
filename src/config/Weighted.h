#pragma once

#include <algorithm>
#include <cstdint>

#include "base/Random.h"

namespace kelvara {

/// An iterator to a random item, chosen by weight; the end when no weight is above 0.
template <class Items, class Weight>
auto pickWeighted(const Items& items, Weight weightOf) {
  const auto weight = [&](const auto& item) { return std::max<int64_t>(weightOf(item), 0); };
  int64_t sum = 0;
  for (const auto& item : items) sum += weight(item);
  auto item = items.begin();
  if (sum == 0) return items.end();
  for (int64_t left = util::random_int<int64_t>(0, sum - 1); (left -= weight(*item)) >= 0;) ++item;
  return item;
}

}  // namespace kelvara
