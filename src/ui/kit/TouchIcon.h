#pragma once

#include "engine/Control.h"
#include "ui/kit/PressTracker.h"

namespace kelvara {

/// The base of cards, strategies, items and all other icons: it reports taps and long presses. A
/// long press isn't followed by a tap.
class TouchIcon : public Control {
 public:
  TouchIcon() { setIgnoresAnchor(false); }
  static TouchIcon* create() { return make<TouchIcon>(); }

  /// Off by default. When enabled, an icon that is held for a second without moving sends
  /// `LongPress`.
  void enableLongPress(bool enabled) { longPress_ = enabled; }
  /// While clicks are off, a release sends nothing; touch down and long presses are still sent.
  void enableClicks(bool enabled) { clicks_ = enabled; }
  /// See `PressTracker::setArea`.
  void setCheckScissor(bool on, const Rect& area = {}) { press_.setArea(on ? area : Rect{}); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void onExit() override;

 private:
  void hold(float dt);

  PressTracker press_;
  bool longPress_ = false, clicks_ = true;
  bool held_ = false;  // the long press of this touch has been sent
};

}  // namespace kelvara
