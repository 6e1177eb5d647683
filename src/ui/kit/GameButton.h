#pragma once

#include "engine/Button.h"
#include "ui/kit/PressTracker.h"

namespace kelvara {

class Sprite;

/// The push button of every screen: it clicks with a sound and shrinks while it is pressed.
class GameButton : public Button {
 public:
  GameButton() { setZoomScale(0.9f); }
  static GameButton* create() { return make<GameButton>(); }
  static GameButton* create(NineSlice* background) { return create(nullptr, background); }
  static GameButton* create(Node* title, NineSlice* background) {
    return make<GameButton>(title, background);
  }
  static GameButton* create(std::string_view title, std::string_view font, float size) {
    return create(Label::create(title, font, size), nullptr);
  }

  /// 0 is the usual click, anything else the brighter one.
  void setSoundType(int type) { soundType_ = type; }
  /// For buttons in lists: a touch that moves more than 10 points isn't a click.
  void setEnableTouchMove(bool tolerates) { toleratesMoves_ = tolerates; }
  /// For buttons that spend something without asking first, and for those that answer a question: a
  /// tap that was meant for whatever was there before is ignored.
  void setSpends(bool spends) { spends_ = spends; }
  /// See `PressTracker::setArea`.
  void setCheckScissor(bool on, const Rect& area = {}) { press_.setArea(on ? area : Rect{}); }

  /// Whether the touch has moved too far for a click.
  bool isMoved() const { return toleratesMoves_ && press_.hasMoved(); }
  /// The title if it is a text in a TrueType font, or null.
  Label* getTitleLabel() const { return dynamic_cast<Label*>(shownTitle()); }

  /// The tutorial's finger above the button; a click hides it.
  void initToturialHint();
  void showToturialHint();
  void hideToturialHint();

  void onEnter() override;
  void setVisible(bool visible) override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

 private:
  void announce();

  PressTracker press_;
  int soundType_ = 0;
  bool toleratesMoves_ = false, spends_ = false;
  Sprite* finger_ = nullptr;  // a child
};

}  // namespace kelvara
