#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "config/RewardManager.h"
#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "model/Role.h"

// What the reward screens list, and in which state.

namespace kelvara {

/// Whether the player has the page of that rule: beginners see few in restricted mode.
bool isRewardOffered(int32_t ruleId);

struct SignInRow {
  const Reward* rule;
  RewardInfo entry;  // with `receivable` and `achieved`
};
std::vector<SignInRow> signInRows(const Role& role, const Guild& guild);
/// The index by which the sign-in page claims: that of the first entry with the condition of the
/// next to receive.
std::optional<int32_t> indexToClaim(const Reward& rule, const Role& role, const Guild& guild);

/// The entries of a rule that are not claimed, with `receivable`. None for an unknown rule.
std::vector<RewardInfo> openEntries(int32_t ruleId, const Role& role, const Guild& guild);

/// What `ActivityInfo::canGet` says of the activity; -1 without a record of claims.
int32_t activityWait(const ActivityInfo& activity, const PlayerActivityInfo& claims,
                     const DateTime& now);
/// The same of each that comes back.
std::vector<int32_t> activityWaits(const std::vector<ActivityInfo>& activities,
                                   const PlayerActivityInfo& claims, const DateTime& now);

/// The first step of an event that is not received.
struct Task {
  std::string title;
  int32_t type;  // of the event
  size_t index;  // of the step
  EventRewardInfo step;
};
/// Sorted by the level that they need.
std::vector<Task> openTasks(const std::map<int32_t, EventReward>& events);

enum class StepState { InProgress, Receivable, UsedUp };
StepState stateOf(const EventRewardInfo& step, const EventReward& event,
                  const EventRewardProgress& progress, int32_t playerLevel);

/// When the event ends, or when it begins if that is within three days; else empty.
std::string periodText(const EventReward& event);

}  // namespace kelvara
