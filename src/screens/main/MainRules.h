#pragma once

#include <map>
#include <optional>
#include <string>

#include "config/SpecialLevelShow.h"
#include "model/ClientInfoManager.h"
#include "model/RewardEvent.h"

// What the main screen makes of the events and activities that run.

namespace kelvara {

/// Whether an event is open whose dates the server tells; nothing for those of the timetable.
std::optional<bool> isAnnounced(const Notices& notices, QuickEventShow::Event event);

/// The text under the button of an event. An announced one counts to its start first, and is over
/// at last; the others rest at zero.
std::string quickEventText(const WindowTurn& turn, bool announced, const DateTime& now);

/// Notes which of the weekday events that run can still be played. Returns whether the last of them
/// can; nothing when none runs.
std::optional<bool> updateWorkdayNotices(const Role& role, Notices& notices);

struct EventNews {
  bool anyOpen = false;       // of the announced events
  bool anyClaimable = false;  // of the steps of all others
};
/// Takes over which announced events are open, and from when to when.
EventNews readEventRewards(const std::map<int32_t, EventReward>& events, int32_t playerLevel,
                           Notices& notices, QuickEventShow& show);

}  // namespace kelvara
