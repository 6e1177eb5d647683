#pragma once

#include "screens/modes/climbs/ClimbLayer.h"
#include "screens/modes/climbs/ClimbStageLayer.h"

// Smash: floors without end, fought with the player's own decks until the first defeat.

namespace kelvara {

class SmashLayer : public RunLayer {
 public:
  SmashLayer();

 private:
  Run run() const override;
  void fetchRun() override;
  void offerRefresh() override;
  void onResetClick() override;
  void onBattleClick() override;

  /// Sends a request whose reply contains the run.
  template <class Request>
  void request();
};

/// On floors already cleared this week, EXPLORE replaces FIGHT and clears them without a battle.
class SmashBattle : public ClimbStageLayer {
 public:
  SmashBattle() : ClimbStageLayer(LayerId::SmashBattle, LayerId::Smash) {}
  bool init() override;

 private:
  enum Id { Fight = kFirstOwnId, Explore, SwitchDeck };

  void build() override;
  void showNextFloor() override;
  void onFight();
  void onExplore();
  void onSwitchDeck();
};

}  // namespace kelvara
