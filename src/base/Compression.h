#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string_view>

// One zlib stream to or from a buffer of the caller. The result is the number of bytes written;
// nothing when they don't fit, or the stream is damaged.

namespace kelvara {

std::optional<size_t> compressData(std::span<char> into, std::string_view bytes);
std::optional<size_t> unCompressData(std::span<char> into, std::string_view stream);
/// The most room that `length` bytes can take when compressed.
size_t compressedRoom(size_t length);

}  // namespace kelvara
