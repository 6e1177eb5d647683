#include "base/SocketPackage.h"

#include <algorithm>
#include <memory>

#include "base/Compression.h"
#include "base/Log.h"

namespace kelvara {

namespace {
constexpr size_t kBodyLimit = kPackageLimit - kPackageHead;
}

void SocketPackage::grow(size_t n) {
  // The slack keeps a usual request to one allocation, the doubling a large body to a few.
  bytes_.resize(std::max(length_ + n + 1024, 2 * bytes_.size()));
}

void SocketPackage::refuse(std::string_view reason) {
  log("package refused: {}", reason);
  sound_ = false;
}

bool SocketPackage::readyToSend(std::string_view marker) {
  if (marker.size() != 6) refuse("the marker must have 6 characters");
  if (length_ > kBodyLimit) refuse("its body is over the limit");
  if (!sound_) return false;

  std::vector<char> package(kPackageHead + std::min(compressedRoom(length_), kBodyLimit));
  const auto packed = compressData(std::span(package).subspan(kPackageHead), bytes());
  if (!packed) {
    refuse("its body is over the limit when compressed");
    return false;
  }
  const uint32_t length = *packed;
  std::copy(marker.begin(), marker.end(), package.begin());
  std::memcpy(package.data() + 6, &length, 4);
  bytes_ = std::move(package);
  length_ = kPackageHead + length;
  return true;
}

SocketPackageIn::SocketPackageIn(std::string_view bytes, bool noHead) {
  if (bytes.size() > kPackageLimit) {
    log("package of {} bytes is over the limit", bytes.size());
    return;
  }
  bytes_ = bytes;
  if (!noHead) readHead();
}

SocketPackageIn SocketPackageIn::ofFile(std::string bytes) {
  SocketPackageIn package;
  package.bytes_ = std::move(bytes);
  return package;
}

bool SocketPackageIn::readHead() {
  char marker[6];
  uint32_t length = 0;
  if (!read(marker, 6) || !read(&length, 4)) return false;
  marker_.assign(marker, 6);
  if (length > kBodyLimit) return false;

  // Not cleared: most packages touch only its first bytes.
  const auto body = std::make_unique_for_overwrite<char[]>(kBodyLimit);
  const std::string_view packed = std::string_view(bytes_).substr(position_, length);
  if (const auto inflated = unCompressData({body.get(), kBodyLimit}, packed)) {
    bytes_.assign(body.get(), *inflated);
    position_ = 0;
    if (*inflated < 4) return true;
  }
  // A body that does not inflate was sent plain and is read as it stands.
  return read(&typeId_, 4);
}

}  // namespace kelvara
