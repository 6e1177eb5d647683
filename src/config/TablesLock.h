#pragma once

#include <mutex>

namespace kelvara {

/// Held while the tables load. The game reads them on that same thread and needs no lock; another
/// thread of the process that reads them, such as a local server's, holds it meanwhile.
inline std::mutex& tablesLock() {
  static std::mutex lock;
  return lock;
}

}  // namespace kelvara
