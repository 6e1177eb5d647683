#include "base/Compression.h"

#include <zlib.h>

namespace kelvara {

namespace {

std::optional<size_t> convert(auto zlibFunction, std::span<char> into, std::string_view from) {
  uLongf written = into.size();
  const int result = zlibFunction(reinterpret_cast<Bytef*>(into.data()), &written,
                                  reinterpret_cast<const Bytef*>(from.data()), from.size());
  return result == Z_OK ? std::optional<size_t>(written) : std::nullopt;
}

}  // namespace

std::optional<size_t> compressData(std::span<char> into, std::string_view bytes) {
  return convert(compress, into, bytes);
}

std::optional<size_t> unCompressData(std::span<char> into, std::string_view stream) {
  return convert(uncompress, into, stream);
}

size_t compressedRoom(size_t length) { return compressBound(length); }

}  // namespace kelvara
