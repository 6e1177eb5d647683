#pragma once

#include "config/LevelInfoManager.h"
#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

/// The next floor to fight in the campaign that `BattleLaunch` names or, once all floors are won,
/// the campaign's reset.
class CampaignLayer : public ShieldedLayer {
 public:
  CampaignLayer() : ShieldedLayer(touch::kDeck) {}
  void onEnter() override;

 protected:
  virtual void enterCampaign();
  virtual int32_t battleType() const;

  const CampaignInfo* campaign_ = nullptr;  // null for an unknown id

 private:
  void showCosts();
  void showFloor();
  void showRewards();
  void onClickBattle();
  void onClickReset();
};

/// The same in the event hub, where the player can pay to win today's remaining fights at once.
class DailyEventCampaignLayer : public CampaignLayer {
 private:
  void enterCampaign() override;
  int32_t battleType() const override;
  void onOneKeyEvent(int32_t chances);
  void winAtOnce();
};

}  // namespace kelvara
