#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace base64 {

/// The standard alphabet, and the one for URLs and file names.
extern const char* const base64_chars[2];

/// `url` selects the second alphabet, which is padded with '.' instead of '='.
std::string base64_encode(const unsigned char* bytes, size_t length, bool url);
std::string base64_encode(std::string_view bytes, bool url);

/// Reads both alphabets. Throws std::invalid_argument for other characters and truncated texts.
std::string base64_decode(std::string_view text, bool removeLineBreaks);

}  // namespace base64

namespace md5 {

/// The digest of a message that may arrive in pieces.
class MD5 {
 public:
  explicit MD5(std::string_view bytes) : MD5(bytes.data(), bytes.size()) {}
  MD5(const void* bytes, size_t length) { init(static_cast<const unsigned char*>(bytes), length); }

  /// Adds to the message, even after a digest was taken.
  void init(const unsigned char* bytes, size_t length);

  /// 16 bytes, valid until the next `init`.
  const unsigned char* getDigest();
  /// The digest as 32 lower-case hexadecimal digits.
  std::string toStr();

 private:
  void transform(const unsigned char* block);

  bool finished_ = false;  // digest_ covers the whole message
  uint32_t state_[4] = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  uint64_t length_ = 0;  // bytes
  unsigned char buffer_[64] = {};
  unsigned char digest_[16] = {};
};

}  // namespace md5

/// Seeds the UUID generator with random bytes from the system; -1 when it can't read any.
int uuid4_init();
/// Writes a random UUID of 36 characters and a terminating zero. False, with an empty text, until
/// the generator has been seeded.
bool uuid4_generate(char* text);

namespace kelvara {

/// Base64 in the standard alphabet, without line breaks. Every package is sent in this form.
std::string base64_encode(const unsigned char* bytes, size_t length);
std::string base64_encode(std::string_view bytes);
std::string base64_decode(std::string_view text);

std::string md5_encode(std::string_view bytes);

/// Reads the first two characters as a hexadecimal byte; 0 when there are fewer.
unsigned char hex_to_asc(std::string_view text);

/// Percent-encodes characters that have a meaning in a URL. Bytes from 0x80 on stay as they are.
std::string uri_encode(std::string_view text);
std::string uri_decode(std::string_view text);

}  // namespace kelvara
