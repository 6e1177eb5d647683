#pragma once

#include "base/Surroundings.h"

namespace kelvara {

/// Surroundings whose distribution channel a test chooses.
struct Channel : Surroundings {
  int32_t loginType() const override { return type; }
  int32_t type = 0;
};

}  // namespace kelvara
