#pragma once

#include "server/GameWorld.h"

namespace kelvara {

/// The first login of a day counts for the rewards, and has the calendar shown.
void countLogin(GameWorld& world);

}  // namespace kelvara
