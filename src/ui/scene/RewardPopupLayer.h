#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "engine/Layer.h"

namespace kelvara {

/// Something that has become available to the player.
struct SPopupType {
  enum Type : int32_t { Reward, BattleField, Campaign, DeckSlot };
  Type type = Reward;
  int32_t id = 0;  // the key of a reward, the number of a slot
};

/// Plays one banner after the other and takes no touches. It leaves the stage after the last.
class RewardPopupLayer : public Layer {
 public:
  static RewardPopupLayer* create() { return make<RewardPopupLayer>(); }

  /// The banners of `entries` play after those that still wait.
  void showReward(const std::vector<SPopupType>& entries);

 private:
  void startAnimation();
  void endAnimation();

  std::deque<SPopupType> queue_;  // the first is being shown
};

}  // namespace kelvara
