#include "ui/widgets/EventClock.h"

#include "ui/kit/Texts.h"

namespace kelvara {

std::string eventClockText(const WindowTurn& window, const DateTime& now) {
  const int64_t toStart = DateTime::timeSpan(window.start, now);
  const int64_t toEnd = DateTime::timeSpan(window.end, now);
  if (toStart > 0) return clockText("EVENT_MAIN_TIME_WAIT", toStart);
  return toEnd < 0 ? str("EVENT_MAIN_TIME_OVER") : clockText("EVENT_MAIN_TIME", toEnd);
}

void showEventClock(Elements& elements, int id, const WindowTurn& window) {
  const DateTime now = DateTime::now();
  elements.setText(id, eventClockText(window, now));
  elements.setColour(id, now.isIn(window.start, window.end) ? kGold : kGreen);
}

}  // namespace kelvara
