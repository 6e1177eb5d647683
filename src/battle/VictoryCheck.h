#pragma once

#include "model/BattleSpecialInfo.h"

namespace kelvara {

class BattleLogic;

/// Whether the condition holds at the end of a battle that the local side has won.
bool checkVictoryCondition(const VictoryCondition& condition, const BattleLogic& battle);

}  // namespace kelvara
