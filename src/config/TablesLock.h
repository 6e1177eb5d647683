#pragma once

#include <mutex>

namespace kelvara {

/// Held while the tables load. The game reads them on the same thread and needs no lock; any other
/// thread, such as a local server's, has to hold it while it reads them.
inline std::mutex& tablesLock() {
  static std::mutex lock;
  return lock;
}

}  // namespace kelvara
