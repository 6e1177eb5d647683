#pragma once

#include "battle/BattleLogic.h"
#include "screens/battle/BattleBoard.h"
#include "screens/battle/PlayerBar.h"

namespace kelvara {

/// Plays the effect of an engine event on the nodes that it concerns.
void playEvent(const GameEvent& event, const BattleLogic& battle, BattleBoard& board,
               PlayerBar& lower, PlayerBar& upper);

}  // namespace kelvara
