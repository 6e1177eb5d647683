#pragma once

#include "ui/ScreenLayer.h"

namespace kelvara {

/// A popup over a screen, which doesn't react while it is open. Its root grows out of a point, and
/// shrinks back into it when the popup is dismissed. Popups that are simply removed skip the hooks.
class PopupLayer : public ScreenLayer {
 public:
  explicit PopupLayer(bool animate, Point start = {320, 480}) : animate_(animate), start_(start) {}

  void disappear();

  void onEnterTransitionDidFinish() override;
  void onExit() override;
  void registerWithTouchDispatcher() override;
  bool onTouchBegan(const Touch&) override { return true; }

 protected:
  /// What grows and shrinks; may be null.
  virtual Node* getRoot() = 0;
  virtual void onAppeared() {}
  virtual void onBeginDisappear() {}
  virtual void onDisappeared() {}

 private:
  void appear(float dt);
  void shrink(float dt);
  void showProgress();
  void leave();

  bool animate_, leaving_ = false;
  Point start_, target_;
  float progress_ = 0;
};

}  // namespace kelvara
