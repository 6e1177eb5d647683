#include "server/Calendar.h"

#include "config/WeekWindows.h"

namespace kelvara {

namespace {

int32_t numberOf(const DateTime& day) { return day.year * 1000 + day.dayOfYear; }

}  // namespace

bool isRunning(const GameWorld& world, int32_t startHour, int32_t endHour) {
  return wrappingTurn({startHour, endHour}, world.now()).running;
}

bool isRunning(const GameWorld& world, const StageTimes& times) {
  const int32_t hour = world.now().hour;
  return isRunning(world, times.weekstarthour, times.weekendhour) && times.daystarthour <= hour &&
         hour < times.dayendhour;
}

int32_t dayOf(const GameWorld& world) { return numberOf(world.now()); }

int32_t weekOf(const GameWorld& world) {
  const DateTime now = world.now();
  return numberOf(DateTime(now.year, now.month, now.day, 12, 0, 0).addDays(-now.getDayOfWeek()));
}

bool isNewDay(const GameWorld& world, DateTime& stamp) {
  if (DateTime::isSameDay(stamp, world.now())) return false;
  stamp = world.now();
  return true;
}

int32_t secondsToMidnight(const GameWorld& world) {
  constexpr int32_t kSecondsPerDay = 86'400;
  const DateTime now = world.now();
  return kSecondsPerDay -
         static_cast<int32_t>(TimeSpan(0, now.hour, now.minute, now.second).seconds);
}

}  // namespace kelvara
