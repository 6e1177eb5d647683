#pragma once

#include <vector>

#include "model/GeneralRewards.h"
#include "model/GeneralRewardsReturn.h"
#include "server/GameWorld.h"
#include "server/Refusal.h"

// How the server gives and takes. A request whose price can't be paid is refused.

namespace kelvara {

/// Gives the player the rewards and returns what they came to: chances are rolled, boxes opened (a
/// chest at the index in its `extra`), cards made, levels gained.
GeneralRewardsReturn grant(GameWorld& world, const GeneralRewards& rewards);

void addRewards(GeneralRewards& rewards, const GeneralRewards& more);

/// The rewards of all milestones above `before` and up to `after`.
template <class Mark, class Sum>
GeneralRewards marksPassed(const std::vector<Mark>& marks, Sum Mark::* place, int64_t before,
                           int64_t after) {
  GeneralRewards rewards;
  for (const Mark& mark : marks)
    if (before < mark.*place && mark.*place <= after) addRewards(rewards, mark.rewards);
  return rewards;
}

/// Takes the price away; false when it can't be paid.
bool pay(int32_t& purse, int32_t price);
/// Takes a price in the currency of a `RewardType`, energy included.
void pay(GameWorld& world, int32_t type, int32_t price);
/// Takes a price of currencies, counted items, and owned cards by their uid. When it refuses, a
/// part may already be taken; the refusal gives that back.
void pay(GameWorld& world, const GeneralRewards& price);
void payPP(GameWorld& world, int32_t points);

/// Brings both energies up to date, even if the server's clock was set back.
void regenerate(GameWorld& world);
/// One step, while the tutorial lasts: for a victory, a draw, a saved deck, a trained card.
void advanceTutorial(GameWorld& world);
/// The uid for a new card or strategy; none is given twice.
int64_t newUid(GameWorld& world);
/// A card that the player has.
Card& ownedCard(GameWorld& world, int64_t uid);
/// Recomputes attack and HP after a change to the card.
const Card& remake(Card& card);

}  // namespace kelvara
