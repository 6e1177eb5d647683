#include "ui/kit/TouchIcon.h"

namespace kelvara {

namespace {
constexpr float kLongPressSeconds = 1;
}

bool TouchIcon::onTouchBegan(const Touch& touch) {
  if (!press_.mayStart(touch)) return false;
  press_.start();
  held_ = false;
  if (!Control::onTouchBegan(touch)) return false;
  if (longPress_ && isOnStage()) scheduleOnce(&TouchIcon::hold, kLongPressSeconds);
  return true;
}

void TouchIcon::hold(float) {
  if (press_.hasMoved()) return;
  held_ = true;
  sendEvent(LongPress);
}

void TouchIcon::onTouchMoved(const Touch& touch) {
  if (!isEnabled() || !isPushed() || isSelected()) return;
  press_.follow(touch);
  if (!isTouchInside(touch)) press_.setMoved();
}

void TouchIcon::onTouchEnded(const Touch& touch) {
  unschedule(&TouchIcon::hold);
  setPushed(false);
  setHighlighted(false);
  if (held_ || !clicks_) return;
  sendEvent(isTouchInside(touch) && !press_.hasMoved() ? Click : ReleaseOutside);
}

void TouchIcon::onTouchCancelled(const Touch& touch) {
  unschedule(&TouchIcon::hold);
  Control::onTouchCancelled(touch);
}

void TouchIcon::onExit() {
  unschedule(&TouchIcon::hold);
  Control::onExit();
}

}  // namespace kelvara
