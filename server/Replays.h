#pragma once

#include "model/BattleReplay.h"
#include "server/GameWorld.h"

// The replays that the server keeps: the last few of each list.

namespace kelvara {

/// The difficulty under which the replays of tower floors are kept.
constexpr int32_t kTowerReplays = 3;

struct Replays {
  static constexpr const char* kName = "replays";
  std::map<int32_t, std::map<int32_t, std::vector<BattleReplay>>> levels;  // by level, difficulty
  std::vector<BattleCompeteReplay> arena;
  std::vector<BattleEntireCompeteReplay> entire;
};

/// Keeps a victory over a level of the story, or over a floor of the tower.
void keepReplay(GameWorld& world, int32_t level, int32_t difficulty, const BattleReplay& replay);
void keepReplay(GameWorld& world, const BattleCompeteReplay& replay);
void keepReplay(GameWorld& world, const BattleEntireCompeteReplay& replay);

}  // namespace kelvara
