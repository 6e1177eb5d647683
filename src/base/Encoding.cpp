#include "base/Encoding.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cctype>
#include <cstring>
#include <fstream>
#include <stdexcept>

namespace base64 {

constexpr const char* const base64_chars[2] = {
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/",
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_",
};

namespace {

constexpr unsigned char kNoValue = 64;

/// The values of the characters of both alphabets.
constexpr auto kValues = [] {
  std::array<unsigned char, 256> values{};
  values.fill(kNoValue);
  for (const char* alphabet : base64_chars)
    for (unsigned char i = 0; i < 64; ++i) values[static_cast<unsigned char>(alphabet[i])] = i;
  return values;
}();

std::string base64_decode_text(std::string_view text) {
  const auto value = [&](size_t i) -> unsigned {
    const unsigned char found =
        i < text.size() ? kValues[static_cast<unsigned char>(text[i])] : kNoValue;
    if (found == kNoValue)
      throw std::invalid_argument("If input is correct, this line should never be reached.");
    return found;
  };
  const auto isPadding = [&](size_t i) {
    return i < text.size() && (text[i] == '=' || text[i] == '.');
  };

  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  for (size_t i = 0; i < text.size(); i += 4) {
    const unsigned second = value(i + 1);
    bytes += static_cast<char>(value(i) << 2 | second >> 4);
    if (isPadding(i + 2)) continue;
    const unsigned third = value(i + 2);
    bytes += static_cast<char>(second << 4 | third >> 2);
    if (isPadding(i + 3)) continue;
    bytes += static_cast<char>(third << 6 | value(i + 3));
  }
  return bytes;
}

}  // namespace

std::string base64_encode(const unsigned char* bytes, size_t length, bool url) {
  const char* const alphabet = base64_chars[url];
  const char padding = url ? '.' : '=';
  std::string text;
  text.reserve((length + 2) / 3 * 4);
  for (size_t i = 0; i < length; i += 3) {
    const size_t left = length - i;
    const uint32_t group =
        bytes[i] << 16 | (left > 1 ? bytes[i + 1] << 8 : 0) | (left > 2 ? bytes[i + 2] : 0);
    text += alphabet[group >> 18];
    text += alphabet[group >> 12 & 63];
    text += left > 1 ? alphabet[group >> 6 & 63] : padding;
    text += left > 2 ? alphabet[group & 63] : padding;
  }
  return text;
}

std::string base64_encode(std::string_view bytes, bool url) {
  return base64_encode(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), url);
}

std::string base64_decode(std::string_view text, bool removeLineBreaks) {
  if (!removeLineBreaks) return base64_decode_text(text);
  std::string joined(text);
  std::erase(joined, '\n');
  return base64_decode_text(joined);
}

}  // namespace base64

namespace md5 {

namespace {

constexpr uint32_t kSines[64] = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391,
};
constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
constexpr unsigned char PADDING[64] = {0x80};

void encode(const uint32_t* words, unsigned char* bytes, size_t length) {
  for (size_t i = 0; i < length; ++i) bytes[i] = words[i / 4] >> i % 4 * 8;
}

void decode(const unsigned char* bytes, uint32_t* words, size_t length) {
  for (size_t i = 0; i < length; i += 4)
    words[i / 4] = bytes[i] | bytes[i + 1] << 8 | bytes[i + 2] << 16 | uint32_t{bytes[i + 3]} << 24;
}

}  // namespace

void MD5::init(const unsigned char* bytes, size_t length) {
  finished_ = false;
  const size_t held = length_ % 64;
  length_ += length;
  if (held > 0) {
    const size_t taken = std::min(64 - held, length);
    std::copy_n(bytes, taken, buffer_ + held);
    if (held + taken < 64) return;
    transform(buffer_);
    bytes += taken;
    length -= taken;
  }
  for (; length >= 64; bytes += 64, length -= 64) transform(bytes);
  std::copy_n(bytes, length, buffer_);
}

const unsigned char* MD5::getDigest() {
  if (!finished_) {
    MD5 closed = *this;  // more may be added to the message itself
    const size_t held = length_ % 64;
    const uint32_t bits[2] = {static_cast<uint32_t>(length_ << 3),
                              static_cast<uint32_t>(length_ >> 29)};
    unsigned char end[8];
    encode(bits, end, sizeof end);
    closed.init(PADDING, (held < 56 ? 56 : 120) - held);
    closed.init(end, sizeof end);
    encode(closed.state_, digest_, sizeof digest_);
    finished_ = true;
  }
  return digest_;
}

std::string MD5::toStr() {
  const unsigned char* digest = getDigest();
  return fmt::format("{:02x}", fmt::join(digest, digest + sizeof digest_, ""));
}

void MD5::transform(const unsigned char* block) {
  uint32_t words[16];
  decode(block, words, sizeof words);
  uint32_t a = state_[0], b = state_[1], c = state_[2], d = state_[3];
  for (int i = 0; i < 64; ++i) {
    uint32_t mixed;
    int word;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d), word = i;
        break;
      case 1:
        mixed = (b & d) | (c & ~d), word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d, word = 3 * i + 5;
        break;
      default:
        mixed = c ^ (b | ~d), word = 7 * i;
        break;
    }
    mixed += a + kSines[i] + words[word % 16];
    a = d, d = c, c = b;
    b += std::rotl(mixed, kTurns[i / 16][i % 4]);
  }
  state_[0] += a, state_[1] += b, state_[2] += c, state_[3] += d;
}

}  // namespace md5

namespace {

uint64_t uuidState[2] = {};  // all zero until seeded

/// One step of xorshift128+.
uint64_t nextUuidWord() {
  uint64_t first = uuidState[0];
  const uint64_t second = uuidState[1];
  first ^= first << 23;
  uuidState[0] = second;
  uuidState[1] = first ^ second ^ first >> 18 ^ second >> 5;
  return uuidState[1] + second;
}

}  // namespace

int uuid4_init() {
  uint64_t seed[2];
  std::ifstream device("/dev/urandom", std::ios::binary);
  if (!device.read(reinterpret_cast<char*>(seed), sizeof seed)) return -1;
  std::copy_n(seed, 2, uuidState);
  return 0;
}

bool uuid4_generate(char* text) {
  *text = '\0';
  if (uuidState[0] == 0 && uuidState[1] == 0) return false;
  const uint64_t words[2] = {nextUuidWord(), nextUuidWord()};
  unsigned char bytes[16];
  std::memcpy(bytes, words, sizeof bytes);
  int used = 0;
  const auto nibble = [&] {
    const int shift = used % 2 * 4;
    return bytes[used++ / 2] >> shift & 15;
  };
  for (const char mark : std::string_view("xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx"))
    *text++ = mark == 'x'   ? "0123456789abcdef"[nibble()]
              : mark == 'y' ? "89ab"[nibble() & 3]
                            : mark;
  *text = '\0';
  return true;
}

namespace kelvara {

std::string base64_encode(const unsigned char* bytes, size_t length) {
  return base64::base64_encode(bytes, length, false);
}

std::string base64_encode(std::string_view bytes) { return base64::base64_encode(bytes, false); }
std::string base64_decode(std::string_view text) { return base64::base64_decode(text, false); }

std::string md5_encode(std::string_view bytes) { return md5::MD5(bytes).toStr(); }

unsigned char hex_to_asc(std::string_view text) {
  if (text.size() < 2) return 0;
  const auto value = [](unsigned char digit) {
    return digit < 'A' ? digit - '0' : (digit & ~0x20) - 'A' + 10;
  };
  return 16 * value(text[0]) + value(text[1]);
}

std::string uri_encode(std::string_view text) {
  constexpr std::string_view kEscaped("\0;/?:@&=+ \"#%<>'`[],~!$^(){}|\\\r\n", 32);
  std::string encoded;
  encoded.reserve(3 * text.size());
  for (const char letter : text) {
    if (kEscaped.find(letter) == kEscaped.npos)
      encoded += letter;
    else
      fmt::format_to(std::back_inserter(encoded), "%{:02X}", static_cast<unsigned char>(letter));
  }
  return encoded;
}

std::string uri_decode(std::string_view text) {
  const auto isDigit = [](unsigned char letter) { return std::isalnum(letter) != 0; };
  std::string decoded;
  decoded.reserve(text.size());
  while (!text.empty()) {
    if (text[0] == '%' && text.size() > 2 && isDigit(text[1]) && isDigit(text[2])) {
      decoded += static_cast<char>(hex_to_asc(text.substr(1)));
      text.remove_prefix(3);
    } else {
      decoded += text[0];
      text.remove_prefix(1);
    }
  }
  return decoded;
}

}  // namespace kelvara
