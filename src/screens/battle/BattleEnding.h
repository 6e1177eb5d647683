#pragma once

#include <cstdint>
#include <functional>

#include "battle/BattleLogic.h"
#include "screens/battle/BattleKind.h"
#include "ui/scene/Overlays.h"

// What is shown when a battle is over, and where the player goes from there.

namespace kelvara {

/// Says that a player has fallen or that the turns have run out, then calls `then`. Null when the
/// battle was decided by the cards.
Node* createEndNotice(const BattleLogic& battle, std::function<void()> then);
/// Victory, defeat or neither; its sound plays at once.
Node* createEndEffect(const BattleKind& kind, bool won);

RewardOccasion rewardOccasion(const BattleKind& kind, BattleOutcome::Result result);

/// Leaves the battle screen after the rewards of a battle of that type.
void returnFromBattle(int32_t type);
/// Leaves the battle screen after a replay and ends the replay mode; does nothing in a live battle.
void returnFromReplay();

}  // namespace kelvara
