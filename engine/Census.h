#pragma once

#include <cstddef>

namespace kelvara {

/// How many nodes exist, on a stage or not: a count that keeps growing means a leak.
size_t liveNodes();

}  // namespace kelvara
