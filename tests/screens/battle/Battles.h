#pragma once

#include "tests/game/Game.h"

// Gets a test through a battle that has just been requested:
//
//   game.tap(str("FIGHT"));
//   finishBattle(game);
//   EXPECT_EQ(game.layer(), LayerId::Tower);

namespace kelvara {

/// Skips the battle, or plays it fast where it can't be skipped, and taps through its rewards. A
/// replay is left at once.
void finishBattle(Game& game);

// The steps of `finishBattle`.

/// Through the dialogue and the opening, until the controls can be used.
void awaitBattle(Game& game);
/// Plays at the highest speed, with the strategy cast automatically, until the end is reported.
void playBattle(Game& game);
void skipBattle(Game& game);
void giveUpBattle(Game& game);
/// Through the result and the rewards, until another screen is open.
void leaveBattle(Game& game);

/// Runs the game, and now and then taps where only dialogues and rewards react. False on timeout.
bool tapUntil(Game& game, const std::function<bool()>& condition, float seconds = 60);

}  // namespace kelvara
