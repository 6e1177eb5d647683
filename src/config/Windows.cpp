#include "config/Windows.h"

namespace kelvara {

WindowTurn turnOf(const WeekHour& window, const DateTime& now, bool running, int32_t period) {
  int32_t toStart = window.start - now.getWeekHour() % period;
  if (running && toStart > 0) toStart -= period;
  if (!running && toStart < 0) toStart += period;
  int32_t length = window.end - window.start;
  if (length < 0) length += period;
  const DateTime start = now.addSeconds(toStart * 3600 - now.minute * 60 - now.second);
  return {running, start, start.addHours(length)};
}

}  // namespace kelvara
