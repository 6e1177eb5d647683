#pragma once

#include "ui/kit/PopupSlot.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The battle screen. Each visit gets a new `BattleShow`, so no state carries over from one battle
/// to the next.
class CardBattleLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
  int endOfDetour(int) const override { return LayerId::None; }

 private:
  PopupSlot<Node> show_;
};

}  // namespace kelvara
