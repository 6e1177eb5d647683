#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kelvara {

/// A decoded picture: RGBA bytes, row by row from the top. Colours are not multiplied by alpha.
struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;

  Picture() = default;
  /// All transparent.
  Picture(int width, int height)
      : width(width), height(height), rgba(static_cast<size_t>(width) * height * 4) {}
  /// Has as many bytes as its size needs, and at least one pixel.
  bool isWhole() const {
    return width > 0 && height > 0 && rgba.size() == static_cast<size_t>(width) * height * 4;
  }
  uint8_t* at(int x, int y) { return &rgba[(static_cast<size_t>(y) * width + x) * 4]; }
  const uint8_t* at(int x, int y) const { return &rgba[(static_cast<size_t>(y) * width + x) * 4]; }
};

/// Decodes a PNG or JPEG file; nothing when it is broken or larger than any screen needs.
std::optional<Picture> decodePicture(std::string_view bytes);

/// A picture with a size but no pixels. Of a PNG only the header and the end are read.
std::optional<Picture> decodePictureSize(std::string_view bytes);

/// The content of a PNG file.
std::string encodePicture(const Picture& picture);

}  // namespace kelvara
