#pragma once

#include "server/GameWorld.h"

namespace kelvara {

/// Brings the chances on story levels and in weekday events up to date. Each login has to do this:
/// the story map doesn't fetch them on the day of the login.
void renewChances(GameWorld& world);

}  // namespace kelvara
