#pragma once

#include "ui/kit/Popup.h"

namespace kelvara {

/// A popup whose root grows out of a point, and shrinks back into it when the popup is dismissed.
/// If it is removed without `disappear`, `onBeginDisappear` and `onDisappeared` aren't called. With
/// touches enabled, it takes every touch that its own elements don't.
class PopupLayer : public Popup {
 public:
  explicit PopupLayer(bool animate, Point start = kCentre, int band = touch::kPopup)
      : animate_(animate), start_(start) {
    elements_.setBand(band);
    setTouchPriority(band);
  }

  /// Dismisses the popup. If it is still growing, it shrinks from its current size.
  void disappear();

  void onEnterTransitionDidFinish() override;
  void onExit() override;
  bool onTouchBegan(const Touch&) override { return true; }

 protected:
  /// What grows and shrinks; may be null.
  virtual Node* getRoot() = 0;
  virtual void onAppeared() {}
  virtual void onBeginDisappear() {}
  virtual void onDisappeared() {}

 private:
  void appear(float dt);
  void endAppearing();
  void shrink(float dt);
  void showProgress();
  void leave();

  bool animate_, leaving_ = false;
  Point start_, target_;
  float progress_ = 0;
};

}  // namespace kelvara
