#pragma once

#include <cstddef>

namespace kelvara {

/// How many nodes exist, on a stage or not: a figure that keeps growing shows a leak.
size_t liveNodes();

}  // namespace kelvara
