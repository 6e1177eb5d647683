#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace kelvara {

/// What a picker of cards, inscriptions, runes or strategies is to offer, and what was picked: the
/// picker writes into the record of the screen that opened it.
struct CardSelectInfo {
  /// `PickForDeck` confirms the pick in a detail popup; `PickMaterials` picks several to use up.
  enum Mode : int32_t { PickOne, PickSeveral, PickForDeck, PickMaterials };
  static constexpr int32_t kAllCards = 11;

  int32_t mode = PickOne;
  int32_t returnLayer = 0;  // the screen to return to
  int32_t maxCount = 0;
  int32_t filter = kAllCards;  // the player's choice is written back
  bool showSelected = true;

  std::vector<int64_t> selected;  // in the order of picking
  std::set<int64_t> candidates;
  std::map<int64_t, int32_t> disabled;  // the reason shown on the icon, by id
  std::map<int64_t, int32_t> held;      // how many, for inscriptions and runes
  std::set<int64_t> inDeck, locked;     // shown with these marks

  bool operator==(const CardSelectInfo&) const = default;
};

}  // namespace kelvara
