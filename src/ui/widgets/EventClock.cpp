#include "ui/widgets/EventClock.h"

#include "net/WebClient.h"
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

bool hasBegun(const WindowTurn& shown, const WindowTurn& current) {
  constexpr int64_t kClocksDiffer = 2;  // seconds by which this one may be ahead of the server's
  return current.running && current != shown && !WebClient::instance().isBusy() &&
         DateTime::timeSpan(DateTime::now(), current.start) >= kClocksDiffer;
}

}  // namespace kelvara
