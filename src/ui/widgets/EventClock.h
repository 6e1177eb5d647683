#pragma once

#include <string>

#include "config/WeekWindows.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

/// Lies across the page of an event that isn't running: `closedBar(kClosedGround.id(Lock))`.
constexpr Element kClosedGround = picture(kLockBarFile, {320, 320}).anchor({0.5f, 0});
constexpr auto closedBar(const Element& ground = kClosedGround) {
  return ground.holding(text("EVENT_DISABLE", 28, {208, 30}).anchor(kLeft).colour({245, 245, 245}));
}

/// How long it is until an event begins or ends, or that it is over. The hours don't wrap.
std::string eventClockText(const WindowTurn& window, const DateTime& now);

/// Shows the text for the present time: gold while the event runs, else green.
void showEventClock(Elements& elements, int id, const WindowTurn& window);

/// Whether an event that its page shows as closed runs by now, and the page can fetch it.
bool hasBegun(const WindowTurn& shown, const WindowTurn& current);

}  // namespace kelvara
