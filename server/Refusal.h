#pragma once

#include "net/ErrorKeys.h"

namespace kelvara {

/// What `refuse` throws.
struct Refusal {
  int32_t result;
};

/// Ends the answer to a request: only this result code is sent, and what has been changed for the
/// player by then is undone.
[[noreturn]] inline void refuse(int32_t result) { throw Refusal{result}; }

}  // namespace kelvara
