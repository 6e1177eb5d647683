#include "screens/main/MainRules.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/LevelInfoManager.h"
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

// All weekday events but the first share one record of progress.
constexpr int32_t kFirstEventProgress = 0, kSharedProgress = 6;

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

bool updateWorkdayNotices(const Role& role, Notices& notices) {
  const auto& events = LevelInfoManager::instance().workdayEvents();
  notices.workdayNotices.assign(events.size(), false);
  size_t next = 0;
  for (const auto& [id, event] : events) {
    const size_t place = next++;
    const auto show = SpecialLevelShow::instance().getWorkDayShow(event.type);
    if (!show || !show->window.running) continue;
    const auto* progress =
        findIn(role.dailyEventProgress, place == 0 ? kFirstEventProgress : kSharedProgress);
    notices.workdayNotices[place] = !progress || progress->chancesLeft > 0;
  }
  return std::ranges::count(notices.workdayNotices, true) > 0;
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

EventNews readEventRewards(const std::map<int32_t, EventReward>& events, int32_t playerLevel,
                           Notices& notices, QuickEventShow& show) {
  for (const Announced& row : kAnnounced) notices.*row.open = false;  // an ended one isn't listed
  EventNews news{.anyOpen = openAnnounced(events, notices, show)};
  for (const auto& [key, event] : events)
    if (!findBy(kAnnounced, &Announced::type, event.type))
      news.anyClaimable |= std::ranges::any_of(
          event.rewardInfos, [&](const auto& step) { return isClaimable(step, playerLevel); });
  return news;
}

}  // namespace kelvara
