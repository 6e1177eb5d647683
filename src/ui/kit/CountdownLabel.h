#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Label.h"

namespace kelvara {

/// A text that tells how long something takes yet, by the server's clock. It is kept right while it
/// is on stage.
class CountdownLabel : public Label {
 public:
  /// The text for the seconds left, 0 once the time has come.
  using TextAt = std::function<std::string(int64_t seconds)>;

  /// Replaces what it counted before. `ended` runs once, when the time runs out; not if there is
  /// none to begin with.
  void start(int64_t seconds, TextAt textAt, std::function<void()> ended = {});
  void onEnter() override;

  int64_t secondsLeft() const;

 private:
  void tick(float dt);

  int64_t end_ = 0;
  TextAt textAt_;
  std::function<void()> ended_;
};

/// The text of `running` with hours, minutes and seconds in its places, and then that of `over`.
CountdownLabel::TextAt clockText(const char* running, const char* over);

}  // namespace kelvara
