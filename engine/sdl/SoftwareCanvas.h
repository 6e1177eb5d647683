#pragma once

#include <memory>
#include <string>

#include "engine/Canvas.h"

namespace kelvara {

/// A canvas in memory that needs no window and no graphics card. The whole design area fills it.
std::unique_ptr<Canvas> makeSoftwareCanvas(int width, int height);

/// Writes what was last drawn on a canvas of `makeSoftwareCanvas` as a PNG.
bool savePicture(Canvas& canvas, const std::string& file);

}  // namespace kelvara
