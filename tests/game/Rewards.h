#pragma once

#include "tests/game/Game.h"
#include "ui/scene/RewardMessageLayer.h"

namespace kelvara {

inline bool showsRewards(Game& game) { return !game.all<RewardMessageLayer>().empty(); }

/// Taps through the reward sequence. The test fails when none plays.
inline void skipRewards(Game& game) {
  EXPECT_TRUE(showsRewards(game));
  for (int taps = 0; showsRewards(game) && taps < 200; ++taps) {
    game.stage.tap(5, 5);
    game.stage.run(0.4f);
  }
  game.settle();
}

}  // namespace kelvara
