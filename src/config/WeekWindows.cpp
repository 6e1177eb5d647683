#include "config/WeekWindows.h"

namespace kelvara {

WindowTurn turnOf(const WeekHour& window, const DateTime& now, bool running) {
  int32_t toStart = window.start - now.getWeekHour();
  if (running && toStart > 0) toStart -= kWeekHours;
  if (!running && toStart < 0) toStart += kWeekHours;
  int32_t length = window.end - window.start;
  if (length < 0) length += kWeekHours;
  // Calendar hours, not elapsed ones: summer time may begin or end in between.
  const auto afterHours = [&](int32_t hours) {
    return DateTime(now.year, now.month, now.day, static_cast<int16_t>(now.hour + hours), 0, 0);
  };
  return {running, afterHours(toStart), afterHours(toStart + length)};
}

WindowTurn nearestTurn(const WeekHourList& windows, const DateTime& now) {
  // `WeekHourList` looks less than a week ahead, so in the first second of a week-long window it
  // finds no end. Any other second will do: the nearest window is the same throughout an hour.
  DateTime later = now;
  later.second = 1;

  const WeekHourList open = windows.openAt(now.getWeekHour());
  WeekHour window;
  if (open.isEmpty())
    windows.secondToStart(later, &window.start, &window.end);
  else
    open.secondToEnd(later, &window.start, &window.end);
  return turnOf(window, now, !open.isEmpty());
}

}  // namespace kelvara
