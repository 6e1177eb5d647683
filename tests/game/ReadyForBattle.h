#pragma once

#include "tests/game/Game.h"

namespace kelvara {

/// Prepares the veteran for a battle as the mode's own screen would: with an hour at which the mode
/// is open, a run or a deck on the server, and the fields of `ClientInfoManager::battle`. The
/// battle is the mode's first, against its weakest opponent.
void readyForBattle(Game& game, BattleType::Code type);

/// Makes the player's first deck one that wins nearly every battle.
void makeMighty(GameWorld& world);

/// Lends the cards of the first deck to a rog run that has none.
void lendDeck(Role& role);

}  // namespace kelvara
