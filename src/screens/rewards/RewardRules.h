#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/RewardManager.h"
#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "model/Role.h"

// What the reward screens list, and in which state.

namespace kelvara {

/// Whether the player has the page of that rule: in restricted mode beginners see only a few.
bool isRewardOffered(int32_t ruleId);

struct SignInRow {
  const Reward* rule;
  RewardInfo entry;  // with `receivable` and `achieved`
};
std::vector<SignInRow> signInRows(const Role& role, const Guild& guild);

/// The unclaimed entries of a rule, with `receivable` as it is now. None for an unknown rule.
std::vector<RewardInfo> openEntries(int32_t ruleId, const Role& role, const Guild& guild);

/// What `ActivityInfo::canGet` says of the activity; -1 without a record of claims.
int32_t activityWait(const ActivityInfo& activity, const PlayerActivityInfo& claims,
                     const DateTime& now);
/// The same for each activity that is claimed once per window.
std::vector<int32_t> activityWaits(const std::vector<ActivityInfo>& activities,
                                   const PlayerActivityInfo& claims, const DateTime& now);

/// The first unclaimed step of an event.
struct Task {
  std::string title;
  int32_t type;  // of the event
  size_t index;  // of the step
  EventRewardInfo step;
};
/// Sorted by the level of their event's first step; events outside their period come first.
std::vector<Task> openTasks(const std::map<int32_t, EventReward>& events);

enum class StepState { InProgress, Receivable, UsedUp };
StepState stateOf(const EventRewardInfo& step, const EventReward& event,
                  const EventRewardProgress& progress, int32_t playerLevel);

/// When the event ends, or when it begins if that is within three days; else empty.
std::string periodText(const EventReward& event);

}  // namespace kelvara
