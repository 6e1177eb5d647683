#pragma once

#include <cstdint>
#include <map>

#include "server/GameWorld.h"

namespace kelvara {

/// What the server remembers of the modes in which players fight each other.
struct Arenas {
  static constexpr const char* kName = "arenas";
  std::map<int32_t, int32_t> places;      // the player's, in each kind of arena joined
  int32_t arenaMode = 1, entireMode = 0;  // the kinds that are open
  int32_t lastWeekendPoints = 0;
};

/// In a new week, the points of the weekend match become last week's.
void renewWeekend(GameWorld& world);

}  // namespace kelvara
