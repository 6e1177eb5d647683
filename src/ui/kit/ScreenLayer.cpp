#include "ui/kit/ScreenLayer.h"

#include <algorithm>
#include <vector>

#include "engine/Director.h"

namespace kelvara {

bool ScreenLayer::prepareToLeave(const ScreenRow& next) {
  const std::vector<RetainRef<Node>> layers = children();
  return std::ranges::all_of(layers, [&next](Node* child) {
    auto* layer = dynamic_cast<ScreenLayer*>(child);
    return !layer || layer->prepareToLeave(next);
  });
}

bool ScreenLayer::returnToHost() {
  if (!toHost_) return false;
  const auto callback = toHost_;  // a copy, since the host may replace it meanwhile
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
