#pragma once

#include <cstdint>

#include "base/Service.h"

namespace kelvara {

/// Reminders that the device shows while the game is closed. The plain service plans none.
class LocalNotices : public Service<LocalNotices> {
 public:
  virtual ~LocalNotices() = default;
  /// Plans that of the full energy anew, from its present value.
  virtual void notifyApFull(int32_t /*ap*/) {}
};

}  // namespace kelvara
