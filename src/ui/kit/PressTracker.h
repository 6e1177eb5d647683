#pragma once

#include "engine/Node.h"

namespace kelvara {

/// What buttons and icons remember of the touch on them: a finger that starts on one and then drags
/// the list that it lies in does not mean the button.
class PressTracker {
 public:
  /// Touches may start only in this part of the world. Without a size there is no limit beside the
  /// windows of the lists around, which always count.
  void setArea(const Rect& area) { area_ = area; }
  bool mayStart(const Touch& touch) const {
    return area_ == Rect{} || area_.contains(touch.location);
  }

  void start() { moved_ = false; }
  void follow(const Touch& touch) {
    const Point way = touch.location - touch.start;
    if (way.x * way.x + way.y * way.y > kTolerance * kTolerance) moved_ = true;
  }
  /// Stays true for the rest of the touch, even if the finger comes back.
  bool hasMoved() const { return moved_; }
  void setMoved() { moved_ = true; }

 private:
  static constexpr float kTolerance = 10;  // points

  Rect area_;
  bool moved_ = false;
};

}  // namespace kelvara
