#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace kelvara {

/// Which of `count` places a roll picks, even if the roll is corrupt and below 0.
inline size_t placeOfRoll(int32_t roll, size_t count) {
  const auto places = static_cast<int64_t>(count);
  return count == 0 ? 0 : static_cast<size_t>((roll % places + places) % places);
}

/// The random source of a battle: rolls from 1 to 100, read in order and again from the start. The
/// same rolls give the same battle.
struct BattleRandInfo {
  int32_t readPosition = 0;
  std::vector<int8_t> rolls;

  /// The next roll; 0 if there are none, which makes every chance succeed.
  int32_t getRandomValue() {
    if (rolls.empty()) return 0;
    if (readPosition < 0 || readPosition >= static_cast<int32_t>(rolls.size())) readPosition = 0;
    return rolls[readPosition++];
  }
  void resetPosition() { readPosition = 0; }
  /// Replaces the rolls with `n` new ones.
  void makeRandomValue(int32_t n);

  template <class Io>
  static bool fields(auto& self, Io& io) {
    if (!io(self.rolls)) return false;
    if constexpr (Io::isReading) self.resetPosition();
    return true;
  }
  static bool json(auto& self, auto& io) { return io("vectorrandom", self.rolls); }
  bool operator==(const BattleRandInfo&) const = default;
};

}  // namespace kelvara
