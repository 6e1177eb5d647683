#include "ui/kit/Popup.h"

#include "engine/Director.h"

namespace kelvara {

void Popup::onEnter() {
  // Before its own lists enter.
  Director::instance().touches().addCover(this, elements_.band());
  ScreenLayer::onEnter();
}

void Popup::onExit() {
  ScreenLayer::onExit();
  removeFromParent();  // it may have left only because its screen does
}

}  // namespace kelvara
