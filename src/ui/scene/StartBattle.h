#pragma once

#include <cstdint>

#include "model/BattleReplay.h"

// The three ways into the battle screen. It finds its own way back.

namespace kelvara {

/// A battle of that `BattleType`. The caller has named the level or the opponent in
/// `ClientInfoManager::battle`; the battle screen sends the requests.
void startBattle(int32_t type);
/// A stored battle, after which the screen of its `ReplayOrigin` opens.
void startReplay(const BattleReplay& replay, int32_t origin);
/// The scripted battle of a new player, and then the main screen.
void startFirstBattle();

}  // namespace kelvara
