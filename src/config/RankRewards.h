#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "base/DateTime.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

// What the ranked modes give for ranks and points.

namespace kelvara {

/// The reward for the ranks from `rankstart` to `rankend`, both included.
struct RankReward {
  int32_t rankstart = 0, rankend = 0;
  GeneralRewards rewards;

  void read(const XmlElement& row);
  bool operator==(const RankReward&) const = default;
};

/// The reward for a number of points.
struct PtsReward {
  int32_t pts = 0;
  GeneralRewards rewards;

  void read(const XmlElement& row);
  bool operator==(const PtsReward&) const = default;
};

/// All rewards of one mode.
struct SpecialReward {
  std::vector<RankReward> ranks;  // the best first
  std::vector<PtsReward> points;  // the fewest first

  /// The last rank that gets anything; 0 when none does.
  int32_t getMaxRewardRank() const;

  /// Adds to the rewards that are already there.
  void read(const XmlElement& row);
  bool operator==(const SpecialReward&) const = default;
};

/// Rewards for a range of reward keys or for a period, both ends included.
struct RankRewardTemplate {
  int32_t onlinestart = 0, onlineend = 0;
  DateTime starttime, endtime;
  SpecialReward reward;

  void read(const XmlElement& row);
  bool operator==(const RankRewardTemplate&) const = default;
};

/// Copies the rewards of the first template that `holds` accepts, or else of the very first. False
/// when there are no templates.
template <class Holds>
bool chooseReward(const std::vector<RankRewardTemplate>& templates, SpecialReward& reward,
                  Holds holds) {
  if (templates.empty()) return false;
  const auto found = std::ranges::find_if(templates, holds);
  reward = (found == templates.end() ? templates.front() : *found).reward;
  return true;
}

}  // namespace kelvara
