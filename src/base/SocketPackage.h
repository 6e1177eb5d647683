#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

namespace kelvara {

static_assert(std::endian::native == std::endian::little, "numbers travel as they lie in memory");

/// The largest package that a reader takes, and the room for its body when inflated.
constexpr uint32_t kPackageLimit = 262'144;
constexpr uint32_t kPackageHead = 10;  // marker of 6 characters, length of 4 bytes

/// Grows a package byte by byte: the body of a message, or a local file without a head.
class SocketPackage {
 public:
  void write(const void* bytes, size_t n) {
    if (n > 0) std::memcpy(extend(n), bytes, n);  // else there may be no buffer yet
  }
  /// Room for `n` more bytes, to be filled at once.
  char* extend(size_t n) {
    if (n > bytes_.size() - length_) grow(n);
    length_ += n;
    return bytes_.data() + length_ - n;
  }
  /// Remembers that a value had no place in the format; the package can't be sent any more.
  void refuse(std::string_view reason);

  /// Compresses what was written and puts the head in front. False, with the body untouched, when
  /// a value was refused or the result is over the package limit.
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

/// Reads a package that came from outside. A read past the end takes nothing and returns false.
class SocketPackageIn {
 public:
  /// Takes a copy; more bytes than the package limit are not taken. With a head, reads it at once:
  /// the type id stays 0 when that fails.
  explicit SocketPackageIn(std::string_view bytes, bool noHead = false);
  /// Without a head and of any size: for what this program has stored itself.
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
  /// The first word of the body.
  uint32_t typeId() const { return typeId_; }
  /// Whether these are the six characters in front of the package. The client doesn't ask that of a
  /// reply.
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
