#pragma once

#include <memory>

#include "engine/BatchCanvas.h"

namespace kelvara {

/// A canvas in memory that needs no window and no graphics card. The whole design area fills it.
std::unique_ptr<BatchCanvas> makeSoftwareCanvas(int width, int height);

}  // namespace kelvara
