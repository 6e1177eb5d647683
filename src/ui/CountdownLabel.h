#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Label.h"

namespace kelvara {

/// A text that tells how long something takes yet, kept right every second while it is on stage.
class CountdownLabel : public Label {
 public:
  /// `textAt` gives the text for the seconds left, 0 once the time has come.
  static CountdownLabel* create(float size, std::function<std::string(int64_t)> textAt) {
    return make<CountdownLabel>(size, std::move(textAt));
  }
  bool init(float size, std::function<std::string(int64_t)> textAt);

  /// By the server's clock, in seconds since the epoch.
  void setEnd(int64_t end);
  /// Runs once each time an end is reached.
  void setOnEnd(std::function<void()> reached) { reached_ = std::move(reached); }
  int64_t secondsLeft() const;
  void onEnter() override;

  /// Fills a text's three places with hours, minutes and seconds.
  static std::string clock(const char* key, int64_t seconds);

 private:
  void tick(float dt);

  std::function<std::string(int64_t)> textAt_;
  std::function<void()> reached_;
  int64_t end_ = 0;
  bool running_ = false;
};

}  // namespace kelvara
