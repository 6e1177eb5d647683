#include "ui/kit/Popup.h"

#include "engine/Director.h"

namespace kelvara {

void Popup::onEnter() {
  // Before its own lists enter, or it would cover them too.
  Director::instance().touches().addCover(this, elements_.band());
  ScreenLayer::onEnter();
}

void Popup::onExit() {
  ScreenLayer::onExit();
  removeFromParent();  // in case it leaves the stage only because its screen does
}

}  // namespace kelvara
