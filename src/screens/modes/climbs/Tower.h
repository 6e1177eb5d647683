#pragma once

#include "screens/campaign/SceneLevelRankLayer.h"
#include "screens/modes/climbs/ClimbLayer.h"
#include "screens/modes/climbs/ClimbStageLayer.h"

// The tower: fixed floors that the story unlocks. The climb is kept in the player's base record.

namespace kelvara {

class TowerLayer : public ClimbLayer {
 public:
  TowerLayer();
  void onEnter() override;

 private:
  void layout();
  void onBattleClick() override;
  void onResetClick() override;
  void onRankClick() override;

  PopupSlot<SceneLevelRankLayer> ranking_;
};

/// Floors up to the best one can also be cleared without a battle: one at a time, or as many
/// at once as the AP allow.
class TowerBattle : public ClimbStageLayer {
 public:
  TowerBattle() : ClimbStageLayer(LayerId::TowerBattle, LayerId::Tower) {}

 private:
  enum Id { FirstFight = kFirstOwnId, Fight, One, Ten, Replay };

  void build() override;
  void showNextFloor() override;
  /// Shows how many floors can be cleared without a battle.
  void updateCount(float dt);
  void onFight();
  void onOneBattle();
  void onTenBattle();
  void onReplayClick();
  template <class Request>
  void quickClear();
};

}  // namespace kelvara
