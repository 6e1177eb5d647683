#pragma once

#include "server/GameWorld.h"

namespace kelvara {

/// Counts the first login of a day for the rewards, and has the calendar shown then.
void countLogin(GameWorld& world);

}  // namespace kelvara
