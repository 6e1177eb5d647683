#pragma once

#include <vector>

#include "model/RewardEvent.h"
#include "net/messages/SharedReplies.h"
#include "server/GameWorld.h"

// What the festival and the exchange shop share.

namespace kelvara {

/// Takes the cost, with `cards` as the cards in it, gives the goods and counts one more use of the
/// offer. Returns the result code.
int32_t exchange(GameWorld& world, EventExchangeOffer& offer, int32_t choice,
                 const std::vector<int64_t>& cards, GeneralRewardsReturn& rewards);

HeldItems heldItems(const Role& role);

}  // namespace kelvara
