#pragma once

#include <vector>

#include "model/ModeInfo.h"
#include "model/SocialRecords.h"
#include "server/GameWorld.h"

// Rankings of the player among the rivals. The best rival has `best` points; a player without
// points isn't listed.

namespace kelvara {

/// The player with their current deck.
BattlePlayerInfo playerSide(GameWorld& world);

std::vector<PlayerInfoTop10> topTen(GameWorld& world, int64_t points, int64_t best);
/// The ten best of a ranking across servers.
std::vector<GlobalRankRecord> globalTopTen(GameWorld& world, int64_t points, int64_t best);

}  // namespace kelvara
