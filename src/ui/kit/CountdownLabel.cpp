#include "ui/kit/CountdownLabel.h"

#include "base/Clock.h"
#include "ui/kit/Texts.h"

namespace kelvara {

void CountdownLabel::start(int64_t seconds, const char* runningKey, const char* overKey) {
  end_ = ServerClock::instance().seconds() + seconds;
  runningKey_ = runningKey;
  overKey_ = overKey;
  tick(0);
}

void CountdownLabel::stop() {
  runningKey_ = nullptr;
  setText("");
}

void CountdownLabel::onEnter() {
  Label::onEnter();
  schedule(&CountdownLabel::tick, 1, 0);
  tick(0);
}

void CountdownLabel::tick(float) {
  if (!runningKey_) return;
  const int64_t left = end_ - ServerClock::instance().seconds();
  setText(left > 0 ? clockText(runningKey_, left) : str(overKey_));
}

}  // namespace kelvara
