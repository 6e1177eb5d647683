#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

#include "bench/Times.h"

namespace kelvara {

/// Runs `ours` and `yardstick` alternately, so that a noisy machine slows both alike, and reports
/// the medians of their processor times and of their ratio. `tidy` runs after each pair and is not
/// timed.
void compare(
    benchmark::State& state, const auto& ours, const auto& yardstick,
    const std::function<void()>& tidy = [] {}) {
  std::vector<double> own, other, ratios;
  for (auto _ : state) {
    own.push_back(microseconds(ours));
    other.push_back(microseconds(yardstick));
    ratios.push_back(own.back() / other.back());
    tidy();
  }
  state.counters["ours_us"] = median(own);
  state.counters["yardstick_us"] = median(other);
  state.counters["ratio"] = median(ratios);
}

}  // namespace kelvara
