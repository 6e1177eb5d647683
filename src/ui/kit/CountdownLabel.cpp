#include "ui/kit/CountdownLabel.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "ui/kit/Texts.h"

namespace kelvara {

void CountdownLabel::start(int64_t seconds, TextAt textAt, std::function<void()> ended) {
  end_ = ServerClock::instance().seconds() + seconds;
  textAt_ = std::move(textAt);
  ended_ = seconds > 0 ? std::move(ended) : nullptr;
  setText(textAt_(secondsLeft()));
}

void CountdownLabel::onEnter() {
  Label::onEnter();
  // The first tick comes in the next frame: `ended_` must not rebuild a screen during its entry.
  schedule(&CountdownLabel::tick, 1, 0);
  if (textAt_) setText(textAt_(secondsLeft()));
}

int64_t CountdownLabel::secondsLeft() const {
  return std::max<int64_t>(end_ - ServerClock::instance().seconds(), 0);
}

void CountdownLabel::tick(float) {
  if (!textAt_) return;
  const int64_t left = secondsLeft();
  setText(textAt_(left));
  if (left == 0 && ended_) std::exchange(ended_, nullptr)();
}

CountdownLabel::TextAt clockText(const char* running, const char* over) {
  return [running, over](int64_t seconds) {
    return seconds > 0 ? str(running, seconds / 3600, seconds / 60 % 60, seconds % 60) : str(over);
  };
}

}  // namespace kelvara
