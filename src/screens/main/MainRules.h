#pragma once

#include <map>
#include <optional>
#include <string>

#include "config/SpecialLevelShow.h"
#include "model/ClientInfoManager.h"
#include "model/RewardEvent.h"

// What the main screen shows of the running events and activities.

namespace kelvara {

/// Whether an announced event, one with dates from the server, is open; nothing for all others.
std::optional<bool> isAnnounced(const Notices& notices, QuickEventShow::Event event);

/// The countdown under an event's button. That of an announced event runs to its start, then to its
/// end, and then says that it is over; the others stop at zero.
std::string quickEventText(const WindowTurn& turn, bool announced, const DateTime& now);

/// Marks the announced events that run as open, and stores their dates. One that has ended stays
/// open, and its countdown says so. Returns whether any runs.
bool openAnnounced(const std::map<int32_t, EventReward>& events, Notices& notices,
                   QuickEventShow& show);

/// Takes over a new list from the server: which announced events are open, and their dates. Returns
/// whether a step of any other event can be claimed.
bool readEventRewards(const std::map<int32_t, EventReward>& events, int32_t playerLevel,
                      Notices& notices, QuickEventShow& show);

}  // namespace kelvara
