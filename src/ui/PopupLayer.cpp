#include "ui/PopupLayer.h"

#include <utility>

#include "engine/Director.h"
#include "ui/TouchPriority.h"

namespace kelvara {

namespace {
constexpr float kSpeed = 5;  // appearances a second
constexpr float kSmallest = 0.0001f;
}  // namespace

void PopupLayer::onEnterTransitionDidFinish() {
  ScreenLayer::onEnterTransitionDidFinish();
  leaving_ = false;
  if (Node* root = getRoot()) target_ = root->position();
  if (!animate_) return onAppeared();
  progress_ = kSmallest;
  schedule(&PopupLayer::appear);
  appear(0);
}

void PopupLayer::appear(float dt) {
  progress_ += kSpeed * dt;
  const bool appeared = progress_ >= 1;
  if (appeared) {
    progress_ = 1;
    unschedule(&PopupLayer::appear);
    onAppeared();
  }
  showProgress();
}

void PopupLayer::disappear() {
  if (std::exchange(leaving_, true)) return;
  onBeginDisappear();
  if (!animate_) return leave();
  // One that still grows turns back from where it is.
  unschedule(&PopupLayer::appear);
  schedule(&PopupLayer::shrink);
}

void PopupLayer::shrink(float dt) {
  progress_ -= kSpeed * dt;
  const bool gone = progress_ <= kSmallest;
  if (gone) {
    progress_ = kSmallest;
    unschedule(&PopupLayer::shrink);
  }
  showProgress();
  if (gone) leave();
}

void PopupLayer::showProgress() {
  Node* root = getRoot();
  if (!root) return;
  root->setScale(progress_);
  root->setPosition(start_ + (target_ - start_) * progress_);
}

void PopupLayer::leave() {
  onDisappeared();
  removeFromParent();
}

void PopupLayer::onExit() {
  unschedule(&PopupLayer::shrink);
  ScreenLayer::onExit();
}

void PopupLayer::registerWithTouchDispatcher() {
  ScreenLayer::registerWithTouchDispatcher();
  Director::instance().touches().add(this, touch::kScreen, true);
}

}  // namespace kelvara
