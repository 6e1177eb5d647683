#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string_view>

// Compressed data is a single zlib stream. `into` is the caller's buffer; the result is the number
// of bytes written, or nothing when they don't fit or the stream is damaged.

namespace kelvara {

std::optional<size_t> compressData(std::span<char> into, std::string_view bytes);
std::optional<size_t> unCompressData(std::span<char> into, std::string_view stream);
/// The most room that `length` bytes can take when compressed.
size_t compressedRoom(size_t length);

}  // namespace kelvara
