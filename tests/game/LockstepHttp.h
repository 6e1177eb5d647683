#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <vector>

#include "engine/CurlHttp.h"

namespace kelvara {

/// Real HTTP that takes no game time: the game stands still while a request is pending, and the
/// answer comes with the next frame. So a test runs the same on a busy machine.
class LockstepHttp : public Http {
 public:
  void send(HttpRequest request, Done done) override;
  /// Keeps all answers back until it is called with false.
  void setHeld(bool held);
  /// Whether answers are due with the next frame.
  bool isDelivering() const { return due_ > 0; }

 private:
  void deliver();

  std::mutex lock_;
  std::condition_variable arrived_;
  std::vector<std::function<void()>> answers_;
  bool held_ = false;
  int due_ = 0;
  CurlHttp network_{[this](std::function<void()> answer) {
    const std::lock_guard lock(lock_);
    answers_.push_back(std::move(answer));
    arrived_.notify_one();
  }};
};

}  // namespace kelvara
