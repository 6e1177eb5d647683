#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace kelvara {

/// What a screen asks of a picker (of cards, inscriptions, runes or strategies), and the answer:
/// the picker writes into the record of the screen that opened it.
struct CardSelectInfo {
  /// A pick for a deck is confirmed in a detail popup. Materials are several, to be used up.
  enum Mode : int32_t { PickOne, PickSeveral, PickForDeck, PickMaterials };
  static constexpr int32_t kAllCards = 11;

  int32_t mode = PickOne;
  int32_t returnLayer = 0;  // the screen to return to
  int32_t maxCount = 0;
  int32_t filter = kAllCards;  // the player's choice is written back
  int32_t extraId = 0;         // the card that the inscription or rune is for
  bool showSelected = true;

  std::vector<int64_t> selected;  // in the order of picking
  std::set<int64_t> candidates;
  std::map<int64_t, int32_t> disabled;  // why one can't be picked, as its icon tells it
  std::map<int64_t, int32_t> held;      // how many, of inscriptions and runes
  std::set<int64_t> inDeck, locked;     // carry these marks

  bool operator==(const CardSelectInfo&) const = default;
};

}  // namespace kelvara
