#include "screens/main/MainRules.h"

#include <algorithm>

#include "base/Lookup.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

struct Announced {
  int32_t type;
  QuickEventShow::Event event;
  bool Notices::* open;
};

constexpr Announced kAnnounced[] = {
    {EventReward::Pay, QuickEventShow::Pay, &Notices::payEventOpen},
    {EventReward::Level, QuickEventShow::Level, &Notices::levelEventOpen},
    {EventReward::Festival, QuickEventShow::Festival, &Notices::festivalEventOpen},
};

bool isClaimable(const EventRewardInfo& step, int32_t playerLevel) {
  return step.canReceive && !step.received && step.type != EventReward::ContinuousPay &&
         step.unlockLevel <= playerLevel;
}

}  // namespace

std::optional<bool> isAnnounced(const Notices& notices, QuickEventShow::Event event) {
  const Announced* row = findBy(kAnnounced, &Announced::event, event);
  if (!row) return {};
  return notices.*row->open;
}

std::string quickEventText(const WindowTurn& turn, bool announced, const DateTime& now) {
  const int64_t toStart = DateTime::timeSpan(turn.start, now);
  const int64_t toEnd = DateTime::timeSpan(turn.end, now);
  const int64_t left = announced && toStart > 0 ? toStart : toEnd;
  if (announced && left < 0) return str("EVENT_MAIN_TIME_OVER");
  return clockText("EVENT_MAIN_TIME_QUICK", std::max<int64_t>(left, 0));
}

bool openAnnounced(const std::map<int32_t, EventReward>& events, Notices& notices,
                   QuickEventShow& show) {
  bool anyRuns = false;
  for (const auto& [key, event] : events) {
    const Announced* row = findBy(kAnnounced, &Announced::type, event.type);
    if (!row || !event.isValid()) continue;
    notices.*row->open = anyRuns = true;
    WindowTurn& dates = show.events[row->event];
    event.getDate(dates.start, dates.end);
  }
  return anyRuns;
}

bool readEventRewards(const std::map<int32_t, EventReward>& events, int32_t playerLevel,
                      Notices& notices, QuickEventShow& show) {
  for (const Announced& row : kAnnounced) notices.*row.open = false;  // `openAnnounced` closes none
  openAnnounced(events, notices, show);
  return std::ranges::any_of(events, [&](const auto& entry) {
    const EventReward& event = entry.second;
    return !findBy(kAnnounced, &Announced::type, event.type) &&
           std::ranges::any_of(event.rewardInfos,
                               [&](const auto& step) { return isClaimable(step, playerLevel); });
  });
}

}  // namespace kelvara
