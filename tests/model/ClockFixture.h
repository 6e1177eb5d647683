#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "base/Clock.h"

namespace kelvara {

/// A clock that moves only when the test says so, on a device in Greenwich.
class ClockFixture : public testing::Test {
 protected:
  static constexpr int64_t kNow = 1'700'000'000;  // 2023-11-14 22:13:20

  ClockFixture() {
    setenv("TZ", "UTC0", 1);
    tzset();
  }

  Installed<Clock, SteppedClock> clock{kNow};
  Installed<ServerClock> serverClock;
};

}  // namespace kelvara
