#pragma once

#include "engine/Action.h"
#include "engine/ProgressTimer.h"

namespace kelvara {

/// Moves a `ProgressTimer` from its current percentage to another, even when it is full.
class CProgressToNoRepeat : public Action {
 public:
  static CProgressToNoRepeat* create(float duration, float percent) {
    return make<CProgressToNoRepeat>(duration, percent);
  }
  bool init(float duration, float percent) {
    to_ = percent;
    return Action::init(duration);
  }

 private:
  void onStart() override {
    bar_ = dynamic_cast<ProgressTimer*>(target());
    if (bar_) from_ = bar_->percentage();
  }
  void update(float progress) override {
    if (bar_) bar_->setPercentage(from_ * (1 - progress) + to_ * progress);
  }

  ProgressTimer* bar_ = nullptr;
  float from_ = 0, to_ = 0;
};

}  // namespace kelvara
