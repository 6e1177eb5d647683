#pragma once

#include "config/StageConfig.h"
#include "server/GameWorld.h"

// Hours, days and weeks by the server's clock.

namespace kelvara {

/// Whether the present hour of the week lies between these two, the end excluded.
bool isRunning(const GameWorld& world, int32_t startHour, int32_t endHour);
/// Whether both the hour of the week and the hour of the day allow a fight.
bool isRunning(const GameWorld& world, const StageTimes& times);
/// Numbers that differ from day to day and from week to week, by the server's own midnight.
int32_t dayOf(const GameWorld& world);
int32_t weekOf(const GameWorld& world);
/// True on the first call of a day, which it notes in `stamp`.
bool isNewDay(const GameWorld& world, DateTime& stamp);
int32_t secondsToMidnight(const GameWorld& world);

}  // namespace kelvara
