#pragma once

#include <string>
#include <vector>

#include "config/RankRewards.h"
#include "ui/kit/Elements.h"

// The table of what a ranked mode pays out.

namespace kelvara {

struct RewardStep {
  std::string label;
  GeneralRewards rewards;
  bool isKill = false;  // shows all its rewards, in a layout of its own
};

/// The steps for points, labelled with `pointsKey` and their number, then those for ranks. A null
/// key leaves out the steps for points.
std::vector<RewardStep> rewardSteps(const SpecialReward& reward, const char* pointsKey);

/// How many rewards of a step are shown at most.
enum class RewardIcons { Two, Three };

/// Fills a `paperList`. The details of the rewards open on `page`.
void showRewardTable(Elements& elements, int list, std::vector<RewardStep> steps, RewardIcons icons,
                     Node* page, CellList::Place place = CellList::ToTop);

}  // namespace kelvara
