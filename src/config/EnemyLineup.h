#pragma once

#include "config/LevelDifficulty.h"
#include "model/BattlePlayerInfo.h"

namespace kelvara {

// The ids shown for a card and an inscription that are drawn only when the battle begins.
constexpr int32_t kUnknownCard = 998, kUnknownInscription = 10000;

/// What the player may know of an enemy before the battle: at most eight cards.
BattlePlayerInfo lineupOf(const LevelEnemy& enemy);

}  // namespace kelvara
