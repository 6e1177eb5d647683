#pragma once

#include <functional>

#include "model/BattlePlayerInfo.h"

// The other players of the local server, for opponents and rankings. They are made up, the same in
// every run, and stand in every ranking in the same order.

namespace kelvara {

constexpr int32_t kRivals = 60;

using DeckRule = std::function<bool(const std::vector<Card>&)>;

/// The rival in that place, from 1 to `kRivals`. The better the place, the stronger the deck, which
/// keeps to the rule if there is one.
BattlePlayerInfo rival(int32_t place, const DeckRule& admits = {});
std::string nameOfRival(int32_t place);
int32_t placeOfRival(const BattlePlayerInfo& rival);

/// The points of the rival in that place, in a ranking whose first has `best`.
int64_t rivalPoints(int32_t place, int64_t best);
/// The place that so many points earn in that ranking, up to `kRivals + 1`.
int32_t placeByPoints(int64_t points, int64_t best);

}  // namespace kelvara
