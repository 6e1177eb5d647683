#pragma once

#include <cstdint>
#include <random>

#include "base/Service.h"

namespace kelvara {

/// Random numbers, different in every run. Not for battles, which have to be repeatable.
class Random : public Service<Random> {
 public:
  virtual ~Random() = default;
  /// A freshly seeded generator, for one draw or one shuffle.
  std::mt19937 generator() { return std::mt19937(seed()); }

 protected:
  virtual uint32_t seed() { return std::random_device("/dev/urandom")(); }
};

/// The same random numbers in every run of a test.
class RepeatableRandom : public Random {
 public:
  explicit RepeatableRandom(uint32_t first = 0) : next_(first) {}

 private:
  uint32_t seed() override { return next_++; }
  uint32_t next_;
};

namespace util {

/// A number from `low` to `high`, both included.
template <class Int>
Int random_int(Int low, Int high) {
  std::mt19937 generator = Random::instance().generator();
  return std::uniform_int_distribution<Int>(low, high)(generator);
}

}  // namespace util

}  // namespace kelvara
