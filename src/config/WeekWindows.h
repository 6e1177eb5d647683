#pragma once

#include <cstdint>

#include "base/DateTime.h"

// Events run in windows that come back every week, given in hours since Monday 00:00.

namespace kelvara {

constexpr int32_t kWeekHours = 7 * 24;

/// One occurrence of a weekly window, in whole hours.
struct WindowTurn {
  bool running = false;  // otherwise it is the next one to come
  DateTime start, end;

  bool operator==(const WindowTurn&) const = default;
};

/// The rule of the bosses, the exchange shop and the VIP stages: a window that would extend past
/// the end of the week never runs.
inline bool isInOneWeek(const WeekHour& window, int32_t weekHour) {
  return window.start <= weekHour && weekHour < window.end;
}

/// The current or next turn, for callers that decide by a rule of their own what is `running`.
WindowTurn turnOf(const WeekHour& window, const DateTime& now, bool running);

inline WindowTurn turnInOneWeek(const WeekHour& window, const DateTime& now) {
  return turnOf(window, now, isInOneWeek(window, now.getWeekHour()));
}

/// For windows that may extend past the end of the week. A negative end closes the event.
inline WindowTurn wrappingTurn(WeekHour window, const DateTime& now) {
  if (window.end < 0) window.end = window.start;
  return turnOf(window, now, window.isIn(now.getWeekHour()));
}

/// The running window that ends first; when none is running, the one that begins next.
WindowTurn nearestTurn(const WeekHourList& windows, const DateTime& now);

}  // namespace kelvara
