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
  std::map<int32_t, int32_t> counts;  // by type: rubies bought, days with a purchase, today's deeds
  DateTime day, lastRecharge;

  void start(GameWorld& world) { renew(world); }
  /// Takes the events from their file. Those already running keep their dates and usage counts.
  void renew(GameWorld& world);
};

/// All timed events, with the state of their steps up to date.
std::map<int32_t, EventReward> timedEvents(GameWorld& world);

/// To be called for every request that has succeeded: some count for a task.
void countDeed(GameWorld& world, int32_t requestId, int32_t times = 1);
void countRecharge(GameWorld& world, int32_t money);

}  // namespace kelvara
