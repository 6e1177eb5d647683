#pragma once

#include "config/LevelInfoManager.h"
#include "server/GameWorld.h"

namespace kelvara {

/// The player's record of a weekday event, with the chances of this day.
DailyEventProcess& todaysProgress(GameWorld& world, const WorkdayEventInfo& event);

}  // namespace kelvara
