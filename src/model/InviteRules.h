#pragma once

#include <cstdint>
#include <string>

#include "config/InviteConfig.h"
#include "model/SocialRecords.h"

namespace kelvara {

namespace InviteKey {
/// The code that a player hands to friends: a check character, and the id in base 33.
std::string getInviteKeyFromRoleId(int32_t roleId);
}  // namespace InviteKey

/// What is offered next for the friends who have reached `level`. Null when all is claimed, and
/// when the table lacks the level or the next index.
const InviteReward* nextInviteReward(const PlayerInviteInfo& invite, int32_t level);

/// The player's share of what the friends have paid, and how much of it is still to receive.
int32_t inviteBonus(const PlayerInviteInfo& invite);
int32_t inviteBonusLeft(const PlayerInviteInfo& invite);

}  // namespace kelvara
