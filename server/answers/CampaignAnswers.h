#pragma once

#include "config/LevelInfoManager.h"
#include "server/GameWorld.h"

namespace kelvara {

/// The player's record of a weekday event, with today's chances. Until the first of them is used, a
/// higher VIP level brings more.
DailyEventProcess& todaysProgress(GameWorld& world, const WorkdayEventInfo& event);

}  // namespace kelvara
