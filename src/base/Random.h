#pragma once

#include <random>

namespace kelvara::util {

/// A number from `low` to `high`, both included, different on every device and every call. Battles
/// must not use it: they repeat exactly.
template <class Int>
Int random_int(Int low, Int high) {
  std::mt19937 source(std::random_device("/dev/urandom")());
  return std::uniform_int_distribution<Int>(low, high)(source);
}

}  // namespace kelvara::util
