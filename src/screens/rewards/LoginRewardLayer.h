#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The calendar of this month's login rewards, with a mark on those that were claimed. Nothing is
/// claimed here. CONFIRM removes the popup; its opener needn't.
class LoginRewardLayer : public ModalLayer {
 public:
  bool init();
  void onEnter() override;

  /// False when there is no rule for the calendar.
  bool updateReward();
  /// Runs when the player closes it.
  void setOnRemoveCallback(std::function<void()> callback) { onRemove_ = std::move(callback); }

 private:
  void onMask() override {}

  std::function<void()> onRemove_;
};

}  // namespace kelvara
