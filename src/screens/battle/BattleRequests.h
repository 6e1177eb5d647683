#pragma once

#include <cstdint>
#include <functional>

#include "net/BattleRules.h"
#include "screens/battle/BattleKind.h"

// A battle's two requests. Their replies update the player's state, and refusals lead away from the
// battle screen; `then` is only called on success.

namespace kelvara {

struct StartedBattle {
  BattleReplay plan;
  int32_t campaignToken = 0;
};

/// What the reward sequence shows.
struct SettledBattle {
  Role before;
  GeneralRewardsReturn rewards;
};

/// The started battle is also stored as the last one fought. False when nothing was sent.
bool sendBattleStart(const BattleWords& words, std::function<void(const StartedBattle&)> then);
bool sendBattleEnd(const BattleWords& words, const BattleOutcome& outcome,
                   std::function<void(SettledBattle)> then);

inline bool isWon(BattleOutcome::Result result) {
  return result == BattleOutcome::Won || result == BattleOutcome::WonWithFailedCondition;
}

}  // namespace kelvara
