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

/// The next reward for friends who have reached `level`. Null when all are claimed, and for a level
/// that brings none.
const InviteReward* nextInviteReward(const PlayerInviteInfo& invite, int32_t level);

/// The player's share of what the friends have paid, and how much of it is still unclaimed.
int32_t inviteBonus(const PlayerInviteInfo& invite);
int32_t inviteBonusLeft(const PlayerInviteInfo& invite);

}  // namespace kelvara
