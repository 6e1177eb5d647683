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

void ScreenLayer::enterAsPopup() {
  isPopup_ = true;
  Director::instance().touches().addCover(this, elements_.band());
}

void ScreenLayer::onExit() {
  Layer::onExit();
  if (isPopup_) removeFromParent();  // it may have left only because its screen does
}

}  // namespace kelvara
