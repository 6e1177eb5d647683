#pragma once

#include "battle/BattleLogic.h"
#include "screens/battle/BattleBoard.h"
#include "screens/battle/PlayerBar.h"

namespace kelvara {

/// Finds the nodes that an event of the engine concerns, and has its effect played on them.
void playEvent(const GameEvent& event, const BattleLogic& battle, BattleBoard& board,
               PlayerBar& lower, PlayerBar& upper);

}  // namespace kelvara
