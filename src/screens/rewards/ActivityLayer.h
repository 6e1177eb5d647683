#pragma once

#include <map>
#include <vector>

#include "screens/rewards/RewardRules.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// What there is to do today: rewards to claim at set hours, and below them the tasks.
class ActivityLayer : public ReturnLayer {
 public:
  ActivityLayer() : ReturnLayer(LayerId::Activity, LayerId::Main, "tlt_dlyTsk") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void sendActivityInfo();
  void showActivity(CellList::Place place);
  void showDailyActivity(Elements& row, const ActivityInfo& activity);
  void showTaskActivity(Elements& row, const Task& task);
  void exec(float dt);

  void onGet(int32_t activityId);
  void onReceive(const Task& task);

  std::map<int32_t, EventReward> events_;  // by type
  std::vector<ActivityInfo> daily_;        // those of the first rows
};

}  // namespace kelvara
