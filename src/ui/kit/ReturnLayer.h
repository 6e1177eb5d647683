#pragma once

#include <string>

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// A screen or page with a title bar at the top.
class TitledLayer : public ScreenLayer {
 public:
  explicit TitledLayer(const std::string& titleKey = "") { setTitle(titleKey); }
  virtual bool init() { return true; }

  /// The bar then lies above what was added before. An empty key changes nothing.
  void setTitle(const std::string& key);

  /// For a screen or page with a BACK button: a page goes back to its host, a screen to `backId`,
  /// or to the main screen when that is below 0.
  virtual void onReturn();

 private:
  Elements title_;
};

/// The base of most full screens: it has a BACK button, which slides out while screens change.
class ReturnLayer : public TitledLayer {
 public:
  /// BACK leads to `back`, unless an opener has made itself the target; see `forgetOpener`.
  explicit ReturnLayer(int self = LayerId::None, int back = LayerId::None,
                       const std::string& titleKey = "", int band = touch::kReturn);
  void forgetOpener() override { SetLayerFromTo(selfId(), ownBackId_); }

  /// `t` goes from 0, in place, to 1, off screen. Override this to slide more than the button.
  virtual void setAnimatePosition(float t);
  void showReturnButton(bool shown);

  bool StartAnimateIn() override { return startSlide(1); }
  bool UpdateAnimateIn(float dt) override { return slide(-dt) > 0; }
  bool StartAnimateOut() override { return startSlide(0); }
  bool UpdateAnimateOut(float dt) override { return slide(dt) < 1; }

 protected:
  /// Not 0 while the screen slides its own pages: it is then entered and left without a slide.
  int slideState_ = 0;

 private:
  bool startSlide(float from);
  /// Slides outwards, or inwards for negative seconds. Returns the progress.
  float slide(float seconds);

  const int ownBackId_;
  Elements back_;
  float progress_ = 0;
};

}  // namespace kelvara
