#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

namespace kelvara {

static_assert(std::endian::native == std::endian::little,
              "numbers are sent as they are in memory, which must be little-endian");

/// The maximum size of a package in bytes, head included, whether its body is compressed or not.
constexpr uint32_t kPackageLimit = 262'144;
constexpr uint32_t kPackageHead = 10;  // marker of 6 characters, length of 4 bytes

/// Builds a package: the body of a message, or a local file, which gets no head.
class SocketPackage {
 public:
  void write(const void* bytes, size_t n) {
    if (n > 0) std::memcpy(extend(n), bytes, n);  // else there may be no buffer yet
  }
  /// Room for `n` more bytes, to be filled before anything else is written.
  char* extend(size_t n) {
    if (n > bytes_.size() - length_) grow(n);
    length_ += n;
    return bytes_.data() + length_ - n;
  }
  /// Logs why a value can't be written; the package can't be sent any more.
  void refuse(std::string_view reason);

  /// Compresses what was written and puts the head in front. False, with the body untouched, when
  /// a value was refused, or when the body is over the limit before or after compression.
  bool readyToSend(std::string_view marker);

  bool isSound() const { return sound_; }
  std::string_view bytes() const { return {bytes_.data(), length_}; }
  size_t length() const { return length_; }
  size_t capacity() const { return bytes_.size(); }

 private:
  void grow(size_t n);

  std::vector<char> bytes_;
  size_t length_ = 0;
  bool sound_ = true;
};

/// Reads a package that came from outside. A read past the end returns false and consumes nothing.
class SocketPackageIn {
 public:
  /// Copies the bytes, unless they exceed the package limit. Reads the head, if there is one: the
  /// type id stays 0 when that fails.
  explicit SocketPackageIn(std::string_view bytes, bool noHead = false);
  /// For files that this program has written: without a head, and of any size.
  static SocketPackageIn ofFile(std::string bytes);

  bool read(void* into, size_t n) {
    const char* bytes = next(n);
    if (bytes) std::memcpy(into, bytes, n);
    return bytes;
  }
  /// The next `n` bytes, or null when fewer are left.
  const char* next(size_t n) {
    if (n > left()) return nullptr;
    position_ += n;
    return bytes_.data() + position_ - n;
  }
  size_t left() const { return bytes_.size() - position_; }
  /// The type of the message: the first 4 bytes of the body.
  uint32_t typeId() const { return typeId_; }
  /// Whether the package begins with this marker. The client accepts any marker in a reply.
  bool checkHeadString(std::string_view marker) const { return marker_ == marker; }

 private:
  SocketPackageIn() = default;
  bool readHead();

  std::string bytes_;
  size_t position_ = 0;
  uint32_t typeId_ = 0;
  std::string marker_;
};

}  // namespace kelvara
