#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace kelvara {

/// What a screen asks of a picker (of cards, inscriptions, runes or strategies), and the answer:
/// the picker writes into the record of the screen that opened it.
struct CardSelectInfo {
  enum Mode : int32_t { PickOne = 0, PickForDeck = 2 };  // all others pick several
  static constexpr int32_t kAllCards = 11;

  int32_t mode = PickOne;
  int32_t returnLayer = 0;  // the screen to return to
  int32_t maxCount = 0;
  int32_t filter = kAllCards;  // the player's choice is written back
  int32_t extraId = 0;         // the card that the inscription or rune is for
  bool showSelected = true;

  std::vector<int64_t> selected;  // in the order of picking
  std::set<int64_t> candidates;
  std::map<int64_t, int32_t> primaryMarks;    // cards: why one can't be picked; runes: how many
  std::map<int64_t, int32_t> secondaryMarks;  // cards: is in a deck; runes: why it can't be picked
  std::map<int64_t, int16_t> lockMarks;

  bool operator==(const CardSelectInfo&) const = default;
};

}  // namespace kelvara
