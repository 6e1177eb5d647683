#pragma once

#include "ui/kit/PopupSlot.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The battle screen. Every visit has a show of its own, so nothing of one battle reaches the next.
class CardBattleLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
  int endOfDetour(int) const override { return LayerId::None; }

 private:
  PopupSlot<Node> show_;
};

}  // namespace kelvara
