#pragma once

#include <cstdint>

#include "model/BattleReplay.h"

// The three ways to open the battle screen, which decides itself where to return to.

namespace kelvara {

/// Starts a battle of that `BattleType`. The caller has already set the level or the opponent in
/// `ClientInfoManager::battle`; the battle screen sends the requests.
void startBattle(int32_t type);
/// Plays a stored battle, and then opens the screen of its `ReplayOrigin`.
void startReplay(const BattleReplay& replay, int32_t origin);
/// Plays the scripted battle of a new player, and then opens the main screen.
void startFirstBattle();

}  // namespace kelvara
