#include "ui/CountdownLabel.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Format.h"
#include "config/TextStrings.h"

namespace kelvara {

bool CountdownLabel::init(float size, std::function<std::string(int64_t)> textAt) {
  textAt_ = std::move(textAt);
  return Label::init("", TextStrings::getFontName(), size, {}, AlignX::Left, AlignY::Centre);
}

void CountdownLabel::setEnd(int64_t end) {
  end_ = end;
  running_ = secondsLeft() > 0;
  tick(0);
}

int64_t CountdownLabel::secondsLeft() const {
  return std::max<int64_t>(end_ - ServerClock::instance().seconds(), 0);
}

void CountdownLabel::onEnter() {
  Label::onEnter();
  schedule(&CountdownLabel::tick, 1);
  tick(0);
}

void CountdownLabel::tick(float) {
  const int64_t left = secondsLeft();
  setText(textAt_(left));
  if (left == 0 && std::exchange(running_, false) && reached_) {
    const auto reached = reached_;  // it may replace or remove this label
    reached();
  }
}

std::string CountdownLabel::clock(const char* key, int64_t seconds) {
  return formatText(TextStrings::getString(key), seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace kelvara
