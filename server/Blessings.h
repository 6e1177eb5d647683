#pragma once

namespace kelvara {

class GameWorld;

/// On a new day, the count towards the daily limit of blessings begins again.
void renewBlessings(GameWorld& world);

}  // namespace kelvara
