#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace kelvara {

/// What a screen asks of a picker (of cards, inscriptions, runes or strategies), and the answer:
/// the picker writes into the record of the screen that opened it.
struct CardSelectInfo {
  int32_t mode = 0;         // 0 picks one and returns, 2 one for a deck slot, others several
  int32_t returnLayer = 0;  // the screen to return to
  int32_t maxCount = 0;
  int32_t filter = 11;  // 11 shows all; the player's choice is written back
  int32_t extraId = 0;  // the card that the inscription or rune is for
  bool showSelected = true;

  std::vector<int64_t> selected;  // in the order of picking
  std::set<int64_t> candidates;
  std::map<int64_t, int32_t> primaryMarks;    // cards: why one can't be picked; runes: how many
  std::map<int64_t, int32_t> secondaryMarks;  // cards: is in a deck; runes: why it can't be picked
  std::map<int64_t, int16_t> lockMarks;

  bool operator==(const CardSelectInfo&) const = default;
};

}  // namespace kelvara
