#pragma once

#include "engine/Node.h"

namespace kelvara {

/// Tells buttons and icons whether a touch is meant for them, or drags the list that they lie in.
class PressTracker {
 public:
  /// Touches may start only in this area, in world coordinates. An empty area is no limit, but
  /// enclosing lists always limit touches to their windows.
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
