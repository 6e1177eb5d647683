#include "ui/kit/PopupLayer.h"

#include <algorithm>
#include <utility>

namespace kelvara {

namespace {
constexpr float kSpeed = 5;  // appearances a second
constexpr float kSmallest = 0.0001f;
}  // namespace

void PopupLayer::onEnterTransitionDidFinish() {
  Popup::onEnterTransitionDidFinish();
  leaving_ = false;
  if (Node* root = getRoot()) target_ = root->position();
  if (!animate_) return onAppeared();
  progress_ = kSmallest;
  schedule(&PopupLayer::appear);
  appear(0);
}

void PopupLayer::appear(float dt) {
  progress_ = std::min(progress_ + kSpeed * dt, 1.0f);
  if (progress_ == 1) endAppearing();
  showProgress();
}

void PopupLayer::endAppearing() {
  unschedule(&PopupLayer::appear);
  onAppeared();
}

void PopupLayer::disappear() {
  if (std::exchange(leaving_, true)) return;
  if (isScheduled(&PopupLayer::appear)) endAppearing();
  onBeginDisappear();
  if (!animate_) return leave();
  schedule(&PopupLayer::shrink);
}

void PopupLayer::shrink(float dt) {
  progress_ = std::max(progress_ - kSpeed * dt, kSmallest);
  showProgress();
  if (progress_ == kSmallest) leave();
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
  // Puts the root back: a popup that is opened again grows to where it finds its root.
  if (progress_ > 0) {
    progress_ = 1;
    showProgress();
  }
  Popup::onExit();
}

}  // namespace kelvara
