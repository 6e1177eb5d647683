#pragma once

#include "config/RankRewards.h"
#include "ui/kit/ReturnLayer.h"

// The ranking and the rewards of the arena that the player has opened.

namespace kelvara {

/// The best ten, or those around the player. One reply contains both.
class CompeteTop10Layer : public ReturnLayer {
 public:
  CompeteTop10Layer() : ReturnLayer(LayerId::CompeteTop10, LayerId::Compete, "tlt_ranklist") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void updatePlayers();

  PopupSlot<Node> lineup_;
};

class CompeteRewardLayer : public ReturnLayer {
 public:
  CompeteRewardLayer() : ReturnLayer(LayerId::CompeteReward, LayerId::Compete, "tlt_bonuslist") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  SpecialReward reward_;
  int32_t shownType_ = -1;  // for the same arena the list keeps its position
};

}  // namespace kelvara
