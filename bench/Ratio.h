#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <vector>

namespace kelvara {

/// Runs `ours` and `yardstick` in turns, so that a noisy machine slows both alike, and reports the
/// medians of their processor times and of their ratio. `tidy` comes after each turn and is not
/// timed.
void compare(
    benchmark::State& state, const auto& ours, const auto& yardstick,
    const std::function<void()>& tidy = [] {}) {
  const auto microseconds = [](const auto& work) {
    timespec start{}, end{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &start);
    work();
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &end);
    return static_cast<double>(end.tv_sec - start.tv_sec) * 1e6 +
           static_cast<double>(end.tv_nsec - start.tv_nsec) / 1e3;
  };
  const auto median = [](std::vector<double>& values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
  };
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
