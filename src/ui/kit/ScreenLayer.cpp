#include "ui/kit/ScreenLayer.h"

#include "engine/Director.h"

namespace kelvara {

bool ScreenLayer::refusesToLeave(const ScreenRow& next) {
  return page_.get() && page_.get()->refusesToLeave(next);
}

bool ScreenLayer::returnToHost() {
  if (!toHost_) return false;
  const auto callback = toHost_;  // a copy: the host may give its page another one
  callback();
  return true;
}

void ScreenLayer::coverListsBelow() {
  Director::instance().touches().addCover(this, elements_.band());
}

}  // namespace kelvara
