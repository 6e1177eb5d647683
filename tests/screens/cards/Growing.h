#pragma once

#include "tests/screens/cards/Collection.h"

namespace kelvara {

/// Waits for the notice at the end of a success animation, and dismisses it.
inline void awaitNotice(Game& game, const char* key) {
  EXPECT_TRUE(game.runUntil([&] { return game.shows(str(key)); })) << key;
  game.settle();
  game.dismiss(str(key));
}

/// Waits for a success animation that ends without a notice.
inline void awaitAnimation(Game& game) {
  EXPECT_FALSE(isEnabled(game, "SELECT_MOTHERCARD"));
  EXPECT_TRUE(game.runUntil([&] { return isEnabled(game, "SELECT_MOTHERCARD"); }));
}

}  // namespace kelvara
