#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// When an activity runs: hours of every day, or from one date to another.
struct ActivityTime {
  int32_t startHour = 0;  // outside 0 to 24: the two dates apply instead
  int32_t endHour = 0;    // exclusive
  DateTime start, end;

  bool isHourWindow() const { return startHour >= 0 && startHour <= 24; }

  bool operator==(const ActivityTime&) const = default;
};

/// A reward to claim at set times.
struct ActivityInfo {
  static constexpr int32_t kOncePerWindow = 1;
  static constexpr int32_t kNever = -1'000'000'000;

  int32_t type = 0;
  int32_t id = 0;
  int32_t param = 0;  // for the server only
  std::string name, text;
  std::vector<ActivityTime> times;
  GeneralRewards rewards;

  /// With `kOncePerWindow`: the seconds until it can be claimed, 0 for now, -1 for never. Otherwise
  /// the seconds until it closes or, as a negative number, until it opens. `kNever` if it won't
  /// open again, or if it runs by date and last closed less than two days ago.
  int32_t canGet(const DateTime& lastClaim, const DateTime& now) const;
  /// What to use as the time of the last claim for a player who has never claimed.
  DateTime getInitTime(const DateTime& now = DateTime::now()) const;
  /// The seconds until the window of hours closes, -1 outside it.
  static int32_t isIn(const DateTime& now, int32_t fromHour, int32_t toHour);

  static bool fields(auto& self, auto& io) {
    return io(self.type, self.id, self.name, self.text, self.times, self.param, self.rewards);
  }
  bool operator==(const ActivityInfo&) const = default;
};

/// When the player last claimed each activity.
struct PlayerActivityInfo {
  struct SGetInfo {
    int32_t id = 0;
    DateTime time;
    bool operator==(const SGetInfo&) const = default;
  };
  std::vector<SGetInfo> records;

  /// False, with `time` as it was, for an activity never claimed.
  bool getTime(int32_t id, DateTime& time) const;
  void setTime(int32_t id, const DateTime& time);

  bool operator==(const PlayerActivityInfo&) const = default;
};

}  // namespace kelvara
