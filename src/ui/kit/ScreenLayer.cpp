#include "ui/kit/ScreenLayer.h"

#include "engine/Director.h"

namespace kelvara {

bool ScreenLayer::prepareToLeave(const ScreenRow& next) {
  return !page_.get() || page_.get()->prepareToLeave(next);
}

bool ScreenLayer::returnToHost() {
  if (!toHost_) return false;
  const auto callback = toHost_;  // a copy: the host may give its page another one
  callback();
  return true;
}

void ScreenLayer::onEnter() {
  Director::instance().touches().viewChanged();
  Layer::onEnter();
}

void ScreenLayer::onExit() {
  Director::instance().touches().viewChanged();
  Layer::onExit();
}

void ScreenLayer::setVisible(bool visible) {
  if (isOnStage() && visible != isVisible()) Director::instance().touches().viewChanged();
  Layer::setVisible(visible);
}

}  // namespace kelvara
