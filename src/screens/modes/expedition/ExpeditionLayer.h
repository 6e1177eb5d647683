#pragma once

#include <array>

#include "config/WeekWindows.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The expedition's page of the event hub: its time, the player's standing, and the three
/// battlefields.
class ExpeditionLayer : public TitledLayer {
 public:
  ExpeditionLayer() : TitledLayer("tlt_expedition") {}
  bool init() override;
  void onEnter() override;

 private:
  void renew();
  void addBattlefield(int32_t index);
  void Refresh();
  void exec(float dt);

  std::array<Elements, 3> battlefields_;
  WindowTurn window_;
};

}  // namespace kelvara
