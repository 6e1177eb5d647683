#pragma once

#include <algorithm>

#include "config/ConfigManager.h"
#include "model/RoleChanges.h"

namespace kelvara {

/// AP or PP, the two energies that regenerate over time.
struct Energy {
  int32_t points, cap;
  DateTime lastPoint;
  int64_t secondsPerPoint;

  static Energy ap(const RoleBase& player) {
    return {player.ap, vipOf(player).apMax, player.apTime, kSecondsPerAP};
  }
  static Energy pp(const RoleBase& player) {
    return {player.pp, vipOf(player).ppMax, player.ppTime, kSecondsPerPP};
  }

  int64_t secondsToFull(const DateTime& now) const {
    const int64_t missing = int64_t{cap} - points;
    if (missing < 1) return 0;
    return std::max<int64_t>(missing * secondsPerPoint - DateTime::timeSpan(now, lastPoint), 0);
  }
};

}  // namespace kelvara
