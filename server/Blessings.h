#pragma once

#include "server/GameWorld.h"

namespace kelvara {

/// What the server knows of the player's blessings.
struct Blessings {
  static constexpr const char* kName = "blessings";

  DateTime day;  // of the count in the player's base
  // What the last roll offers, until one is taken.
  int64_t card = 0;
  std::vector<int32_t> offered;

  void start(GameWorld& world) { day = world.now(); }
};

/// On a new day, the count towards the daily limit of blessings begins again.
void renewBlessings(GameWorld& world);

}  // namespace kelvara
