#pragma once

#include "config/LevelInfoManager.h"
#include "config/WeekWindows.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The hub's page of one weekday event: its campaigns, its rules and its clock.
class WorkdayLayer : public TitledLayer {
 public:
  /// The id of the event. For an unknown one, the page shows the event that is running.
  void setParam(const ScreenParam& weid) override;
  void onEnter() override;

 private:
  WindowTurn currentWindow() const;
  void renew();
  void enterEvent();
  void addCampaign(int index, const CampaignInfo& campaign);
  void execEvent(float dt = 0);
  void onEnterEvent(int32_t campaignId);

  const WorkdayEventInfo* eventInfo_ = nullptr;
  WindowTurn window_;  // stays when it is over, until the next one begins
};

}  // namespace kelvara
