#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "base/DateTime.h"

namespace kelvara {

/// How far the player is on one story level.
struct LevelProcess {
  int32_t id = -1;
  std::array<int16_t, 3> cleared{};  // by difficulty, not 0 when won
  int32_t serverWord1 = 0, serverWord2 = 0, serverWord3 = 0;
  int32_t exploreCount = 0;
  int32_t chancesLeft = 0;  // today
  DateTime time;
  int32_t resetsUsed = 0;  // on the day of the last reset
  DateTime resetTime;

  bool operator==(const LevelProcess&) const = default;
};

/// How far the player is in one campaign.
struct CampaignProcess {
  int32_t id = -1;
  int16_t nextFloor = 0;   // index of the floor to fight next
  int16_t resetsUsed = 0;  // on the day of `time`
  int32_t rewardCounter = 0;
  DateTime time;

  bool operator==(const CampaignProcess&) const = default;
};

/// What the player did in one weekday event.
struct DailyEventProcess {
  int32_t id = 0;
  int32_t chancesLeft = 0;    // today
  int32_t unlockedCount = 0;  // how many campaigns, from the first on, can be won without a fight
  DateTime time;

  bool operator==(const DailyEventProcess&) const = default;
};

/// All progress on the story map, by id.
struct PlayerLevelProcess {
  std::map<int32_t, LevelProcess> levels;
  std::map<int32_t, CampaignProcess> campaigns;
  std::map<int32_t, DailyEventProcess> dailyEvents;

  bool operator==(const PlayerLevelProcess&) const = default;
};

/// One row of the rankings by stars and by floors of the tower.
struct PlayerRankInfo {
  int32_t entryId = -1;  // -1: an empty row
  std::string name;
  int32_t level = 0;
  int32_t icon = 0;  // configuration of the card on the portrait
  int32_t stars = 0;
  int32_t floor = 0;  // of the tower
  int32_t serverWord1 = 0;

  static bool fields(auto& self, auto& io) {
    return io(self.entryId, self.level, self.stars, self.serverWord1, self.icon, self.name,
              self.floor);
  }
  bool operator==(const PlayerRankInfo&) const = default;
};

/// The best players of one kind of progress, by place from 0.
struct PlayerLevelRank {
  std::map<int32_t, PlayerRankInfo> ranks;

  /// An empty row for a place that nobody holds.
  PlayerRankInfo getRankById(int32_t place) const;

  bool operator==(const PlayerLevelRank&) const = default;
};

/// Which entries of a reward list were claimed: their indexes, joined by commas.
struct ClaimedIndexes {
  std::string text;

  bool isNeverReceive() const { return text.empty(); }
  bool hasReceiveIndex(int32_t index) const;
  void setReceiveIndex(int32_t index) { text = std::to_string(index); }
  void addReceiveIndex(int32_t index);

  bool operator==(const ClaimedIndexes&) const = default;
};

/// Claims of one kind of reward.
struct Progress {
  int32_t id = 0;
  ClaimedIndexes claimed;
  DateTime time;

  bool operator==(const Progress&) const = default;
};

/// Progress and claims in one timed event.
struct EventRewardProgress {
  int32_t id = 0;
  int32_t value = 0;       // how far the player is; a step needs its `EventRewardInfo::param1`
  ClaimedIndexes claimed;  // holds the `param1` of the steps, not their indexes
  DateTime time;

  bool operator==(const EventRewardProgress&) const = default;
};

}  // namespace kelvara
