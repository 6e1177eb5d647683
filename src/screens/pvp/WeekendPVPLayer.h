#pragma once

#include "config/WeekWindows.h"
#include "screens/pvp/OpponentBoard.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The event hub's page for the weekend's ranking match.
class WeekendPVPLayer : public TitledLayer {
 public:
  WeekendPVPLayer() : TitledLayer("tlt_paimingsai") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void renew();
  void refresh();
  void execEvent(float dt);
  void onClickFight(int opponent);

  WindowTurn window_;
  OpponentBoard* board_ = nullptr;  // a child
  Elements state_;                  // what `refresh` builds
};

}  // namespace kelvara
