#pragma once

#include <string>

#include "config/Windows.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// How long it is until an event begins or ends, or that it is over. The hours don't wrap.
std::string eventClockText(const WindowTurn& window, const DateTime& now);

/// Writes that for the present second: gold while the event runs, else green.
void showEventClock(Elements& elements, int id, const WindowTurn& window);

}  // namespace kelvara
