#include "screens/rewards/RewardRules.h"

#include <algorithm>
#include <optional>

#include "base/Lookup.h"
#include "model/Player.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

constexpr int32_t kSignInRules[] = {RewardId::Vip,       RewardId::MonthCard, RewardId::SeasonCard,
                                    RewardId::GuildGift, RewardId::Share,     RewardId::Calendar,
                                    RewardId::Invited,   RewardId::Review};
constexpr int64_t kAnnouncedSeconds = 3 * 86400;

bool eventRewardSortFunction(const EventReward* a, const EventReward* b) {
  const auto level = [](const EventReward* event) -> std::optional<int32_t> {
    if (event->getRewardsInfo().empty()) return {};
    return event->getRewardsInfo().front().unlockLevel;
  };
  return level(a) < level(b);
}

std::string momentText(const char* key, const DateTime& moment) {
  const DateTime date(moment.getTime_t());  // the day of a weekly window may lie beyond its month
  return str(key, date.month, date.day, date.hour);
}

}  // namespace

bool isRewardOffered(int32_t ruleId) {
  return !client().isRestrictedBeginner() || ruleId == RewardId::Levels ||
         contains(kSignInRules, ruleId);
}

std::vector<SignInRow> signInRows(const Role& role, const Guild& guild) {
  std::vector<SignInRow> rows;
  for (const int32_t id : kSignInRules) {
    const Reward* rule = RewardManager::instance().getRewardById(id);
    if (!rule || (id == RewardId::Review && !hasReviews())) continue;
    RewardInfo entry;
    const bool isReceived = rule->getNextHasAchievedRewardInfo(role, guild, entry);
    const bool isGivenOnce = id == RewardId::Review || id == RewardId::Invited;
    if ((isReceived && isGivenOnce) || entry.getRewardCount() == 0) continue;
    // What was claimed stays so when its condition ends: a pass may expire on the same day.
    entry.achieved = rule->isClaimed(role, entry.index);
    if (RewardInfo next; rule->getNextEnableReceiveRewardInfo(role, guild, next)) {
      entry = std::move(next);
      entry.receivable = true;
    }
    rows.push_back({rule, std::move(entry)});
  }
  return rows;
}

std::vector<RewardInfo> openEntries(int32_t ruleId, const Role& role, const Guild& guild) {
  const Reward* rule = RewardManager::instance().getRewardById(ruleId);
  const Progress* progress = role.getRewardProgress(ruleId);
  std::vector<RewardInfo> entries;
  RewardInfo entry;
  for (int32_t index = 0; rule && rule->getRewardInfo(role, index, entry); ++index) {
    if (progress && progress->claimed.hasReceiveIndex(index)) continue;
    entry.receivable = rule->enableReceive(role, guild, index, entry);
    entries.push_back(entry);
  }
  return entries;
}

int32_t activityWait(const ActivityInfo& activity, const PlayerActivityInfo& claims,
                     const DateTime& now) {
  DateTime last;
  return claims.getTime(activity.id, last) ? activity.canGet(last, now) : -1;
}

std::vector<int32_t> activityWaits(const std::vector<ActivityInfo>& activities,
                                   const PlayerActivityInfo& claims, const DateTime& now) {
  std::vector<int32_t> waits;
  for (const ActivityInfo& activity : activities)
    if (activity.type == ActivityInfo::kOncePerWindow)
      waits.push_back(activityWait(activity, claims, now));
  return waits;
}

std::vector<Task> openTasks(const std::map<int32_t, EventReward>& events) {
  std::vector<const EventReward*> sorted;
  for (const auto& [key, event] : events)
    if (event.type >= EventReward::Activities) sorted.push_back(&event);
  std::ranges::stable_sort(sorted, eventRewardSortFunction);

  std::vector<Task> tasks;
  for (const EventReward* event : sorted) {
    const std::vector<EventRewardInfo>& steps = event->rewardInfos;
    const auto step = std::ranges::find(steps, 0, &EventRewardInfo::received);
    if (step != steps.end())
      tasks.push_back(
          {event->title, event->type, static_cast<size_t>(step - steps.begin()), *step});
  }
  return tasks;
}

StepState stateOf(const EventRewardInfo& step, const EventReward& event,
                  const EventRewardProgress& progress, int32_t playerLevel) {
  if (step.isUsedUp()) return StepState::UsedUp;
  // An older time belongs to an earlier event of the same type.
  const bool counts = DateTime::timeSpan(progress.time, event.start) >= 0;
  const bool isReached = progress.value >= step.param1 && playerLevel >= step.unlockLevel;
  return counts && isReached && !progress.claimed.hasReceiveIndex(step.param1)
             ? StepState::Receivable
             : StepState::InProgress;
}

std::string periodText(const EventReward& event) {
  const DateTime now = DateTime::now();
  DateTime start = event.start, end = event.end;
  event.getDate(start, end);
  const int64_t toStart = DateTime::timeSpan(start, now);
  if (toStart > 0 && toStart <= kAnnouncedSeconds) return momentText("EVENT_START_TIME", start);
  return now.isIn(start, end) ? momentText("EVENT_END_TIME", end) : "";
}

}  // namespace kelvara
