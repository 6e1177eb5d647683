#pragma once

#include <map>

#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "server/GameWorld.h"

namespace kelvara {

/// The events that run for a time, by type, and what the player has claimed and exchanged in them.
struct TimedEvents {
  static constexpr const char* kName = "timedEvents";
  std::map<int32_t, EventReward> events;
  std::map<int32_t, ClaimedIndexes> claimed;

  void start(GameWorld& world);
  static bool fields(auto& self, auto& io) { return io(self.events, self.claimed); }
};

/// With the marks of their steps up to date.
std::map<int32_t, EventReward> timedEvents(GameWorld& world);

}  // namespace kelvara
