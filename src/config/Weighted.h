#pragma once

#include <algorithm>
#include <cstdint>

#include "base/Random.h"

namespace kelvara {

/// One of the items, each as likely as its share of all weights; the end when none weighs anything.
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
