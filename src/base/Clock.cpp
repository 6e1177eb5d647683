#include "base/Clock.h"

#include <ctime>

namespace kelvara {

int64_t Clock::seconds() const { return std::time(nullptr); }

void ServerClock::set(int64_t serverSeconds) {
  server_ = serverSeconds;
  local_ = Clock::instance().seconds();
}

int64_t ServerClock::seconds() const { return server_ + (Clock::instance().seconds() - local_); }

}  // namespace kelvara
