#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The calendar of this month's login rewards, with a mark on those that were claimed. Nothing is
/// claimed here, and it closes itself.
class LoginRewardLayer : public ModalLayer {
 public:
  bool init();
  void onEnter() override;

  /// False when there is no rule for the calendar.
  bool updateReward();
  /// Runs when the player has closed it.
  void setOnRemoveCallback(std::function<void()> callback) { onRemove_ = std::move(callback); }

 private:
  void onMask() override {}

  std::function<void()> onRemove_;
};

}  // namespace kelvara
