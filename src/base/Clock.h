#pragma once

#include <cstdint>

#include "base/Service.h"

namespace kelvara {

/// The clock of the device.
class Clock : public Service<Clock> {
 public:
  virtual ~Clock() = default;
  /// Whole seconds since the epoch.
  virtual int64_t seconds() const;
};

/// A clock that stands still until a test moves it.
class SteppedClock : public Clock {
 public:
  explicit SteppedClock(int64_t now = 0) : now(now) {}
  int64_t seconds() const override { return now; }
  int64_t now;
};

/// The server's time: as reported at the last synchronisation, plus the time that has passed since.
/// Before the first synchronisation, the device's time.
class ServerClock : public Service<ServerClock> {
 public:
  void set(int64_t serverSeconds);
  int64_t seconds() const;

 private:
  int64_t server_ = 0, local_ = 0;
};

}  // namespace kelvara
