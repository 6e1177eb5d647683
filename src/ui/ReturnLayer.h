#pragma once

#include <string>

#include "engine/FontLabel.h"
#include "engine/Sprite.h"
#include "ui/GameButton.h"
#include "ui/ScreenLayer.h"

namespace kelvara {

/// A screen or page with a title bar at the top.
class TitledLayer : public ScreenLayer {
 public:
  explicit TitledLayer(std::string titleKey = "") : titleKey_(std::move(titleKey)) {}
  static TitledLayer* create(std::string_view titleKey = "") { return make<TitledLayer>(titleKey); }
  virtual bool init();
  bool init(std::string_view titleKey);

  /// An empty key changes nothing.
  void setTitle(std::string_view key);

 private:
  std::string titleKey_;
  Sprite* bar_ = nullptr;
  FontLabel* title_ = nullptr;
};

/// The base of most full screens: it has a BACK button, which slides out while screens change.
class ReturnLayer : public TitledLayer {
 public:
  /// Until an opener asks for the way back to itself, BACK goes to `back`, or to the main screen
  /// when that is below 0.
  explicit ReturnLayer(int self = kNoLayer, int back = kNoLayer, std::string titleKey = "");
  static ReturnLayer* create() { return make<ReturnLayer>(); }
  bool init() override;

  virtual void onReturn();
  /// From 0, in place, to 1, outside. Screens that slide more than the button add it here.
  virtual void setAnimatePosition(float t);
  void showReturnButton(bool shown) { back_->setVisible(shown); }

  bool StartAnimateIn() override;
  bool UpdateAnimateIn(float dt) override;
  bool StartAnimateOut() override;
  bool UpdateAnimateOut(float dt) override;

 protected:
  /// Not 0 while the screen slides its own pages: it is then entered and left without a slide.
  int slideState_ = 0;

 private:
  bool startSlide(float from);
  bool slide(float change, float end);

  GameButton* back_ = nullptr;
  float progress_ = 0;
};

}  // namespace kelvara
