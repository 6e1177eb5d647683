#pragma once

#include "model/GeneralRewards.h"
#include "model/GeneralRewardsReturn.h"

// Which of the things that a reply granted are shown, and in which order. Experience and pieces of
// strategies never are.

namespace kelvara {

/// The things that get a panel each: not added up, and without gold.
GeneralRewards singleItems(const GeneralRewardsReturn& rewards);
/// The icons below a row with experience and gold. Equal things are added up, except cards,
/// strategies, runes and skins; pieces come last, the rarest first.
GeneralRewards listedItems(const GeneralRewardsReturn& rewards);
/// The icons of a list without that row: gold comes first, and cards are added up.
GeneralRewards listedItemsWithGold(const GeneralRewardsReturn& rewards);

}  // namespace kelvara
