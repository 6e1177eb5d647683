#include "ui/kit/GameButton.h"

#include "engine/Director.h"
#include "ui/kit/Looks.h"
#include "ui/kit/Motions.h"
#include "ui/kit/SoundManager.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

void GameButton::onEnter() {
  Button::onEnter();
  announce();
}

void GameButton::setVisible(bool visible) {
  if (visible && !isVisible()) announce();
  Button::setVisible(visible);
}

/// A player who keeps tapping where the button appears hasn't noticed it yet. Buttons in lists are
/// exempt, since they appear by scrolling.
void GameButton::announce() {
  if (spends_ && !toleratesMoves_) Director::instance().touches().viewChanged();
}

bool GameButton::onTouchBegan(const Touch& touch) {
  if (!press_.mayStart(touch)) return false;
  press_.start();
  return Button::onTouchBegan(touch);
}

void GameButton::onTouchMoved(const Touch& touch) {
  press_.follow(touch);  // also on a selected tab, since its strip may be dragged by it
  const bool follows = isEnabled() && isPushed() && !isSelected();
  if (!follows || !toleratesMoves_) return Button::onTouchMoved(touch);
  const bool pressed = isTouchInside(touch) && !isMoved();
  if (pressed == isHighlighted()) return;
  setHighlighted(pressed);
  sendEvent(pressed ? DragEnter : DragExit);
}

void GameButton::onTouchEnded(const Touch& touch) {
  setPushed(false);
  setHighlighted(false);
  // A tap on what the tutorial points at is always deliberate.
  const bool isHasty =
      spends_ && !Overlays::isTutorialShown() && Director::instance().touches().isHasty();
  if (isHasty || !isTouchInside(touch) || isMoved()) return sendEvent(ReleaseOutside);
  SoundManager::instance().playSE(soundType_ == 0 ? "sound/Button.mp3" : "sound/Button2.mp3");
  sendEvent(Click);
  hideToturialHint();
}

void GameButton::initToturialHint() {
  if (finger_) finger_->removeFromParent();
  finger_ = sprite("UI/Common/finger.png");
  finger_->setPosition(contentSize().width / 2, contentSize().height / 2 + 50);
  addChild(finger_, 20);
}

void GameButton::showToturialHint() {
  initToturialHint();
  finger_->runAction(bob({0, 20}, 0.4f));
}

void GameButton::hideToturialHint() {
  if (!finger_) return;
  finger_->stopAllActions();
  finger_->setVisible(false);
}

}  // namespace kelvara
