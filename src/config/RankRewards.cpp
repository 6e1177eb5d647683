#include "config/RankRewards.h"

#include <algorithm>

#include "config/XmlTable.h"

namespace kelvara {

void RankReward::read(const XmlElement& row) {
  row("rankstart", rankstart, "rankend", rankend);
  rewards.load(row);
}

void PtsReward::read(const XmlElement& row) {
  row("pts", pts);
  rewards.load(row);
}

int32_t SpecialReward::getMaxRewardRank() const {
  int32_t last = 0;
  for (const RankReward& reward : ranks) last = std::max(last, reward.rankend);
  return last;
}

void SpecialReward::read(const XmlElement& row) {
  fill(ranks, row.children("RankReward"));
  fill(points, row.children("PtsReward"));
  std::ranges::stable_sort(ranks, {}, &RankReward::rankstart);
  std::ranges::stable_sort(points, {}, &PtsReward::pts);
}

void RankRewardTemplate::read(const XmlElement& row) {
  row("onlinestart", onlinestart, "onlineend", onlineend);
  starttime.setTime_Str(row.text("starttime", "2000-01-01-00-00-00"));
  endtime.setTime_Str(row.text("endtime", "2000-01-01-00-00-00"));
  reward.read(row);
}

}  // namespace kelvara
