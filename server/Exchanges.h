#pragma once

#include <vector>

#include "model/RewardEvent.h"
#include "net/messages/SharedReplies.h"
#include "server/GameWorld.h"

// What the festival and the exchange shop share.

namespace kelvara {

/// Takes the cost, with `cards` as the cards in it, counts one more use of the offer, and gives the
/// goods.
GeneralRewardsReturn exchange(GameWorld& world, EventExchangeOffer& offer, int32_t choice,
                              const std::vector<int64_t>& cards);

HeldItems heldItems(const Role& role);

}  // namespace kelvara
