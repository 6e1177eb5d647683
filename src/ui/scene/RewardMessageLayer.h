#pragma once

#include <deque>
#include <functional>

#include "ui/kit/ScreenLayer.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

class RewardMessageNode;

/// Shows what the player gained as panels that slide through, one after the other. It takes all
/// touches meanwhile; a touch skips the panel, if that can be skipped.
class RewardMessageLayer : public ScreenLayer {
 public:
  static RewardMessageLayer* create() { return make<RewardMessageLayer>(); }
  bool init();

  /// Replaces the panels that still wait, and their callback. When there is nothing to show, it
  /// changes nothing and returns false.
  bool showRewardMessage(const Role& before, const Role& after, const GeneralRewardsReturn& rewards,
                         RewardOccasion occasion, std::function<void()> ended);
  /// Leaves the stage at once.
  void endRewardMessage(bool runCallback);

  bool onTouchBegan(const Touch& touch) override;

 private:
  void exec(float dt);
  void nextNode();

  std::deque<RewardMessageNode*> waiting_;  // children, like `current_`
  RewardMessageNode* current_ = nullptr;
  float remaining_ = 0;  // seconds until the current panel has left
  std::function<void()> ended_;
};

}  // namespace kelvara
