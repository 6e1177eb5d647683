#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <sstream>
#include <string>
#include <string_view>

#include "base/DateTime.h"
#include "tests/base/RecordBytes.h"

namespace kelvara {

// Bytes are written as hexadecimal digits here, so that they can be compared by eye.

inline std::string toHex(std::string_view bytes) {
  std::string digits;
  for (const unsigned char byte : bytes) digits += fmt::format("{:02X}", byte);
  return digits;
}

inline std::string fromHex(std::string_view digits) {
  std::string bytes;
  for (size_t i = 0; i + 1 < digits.size(); i += 2)
    bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
  return bytes;
}

/// The digits of what a server would send, from a short notation: b, h, w and q stand for numbers
/// of 1, 2, 4 and 8 bytes, f for a float, s for a text and d for a date with only its year.
inline std::string wire(const std::string& notation) {
  std::string bytes;
  const auto number = [&](auto value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
  };
  std::istringstream items(notation);
  for (std::string item; items >> item;) {
    const std::string text = item.substr(1);
    const long long value = std::atoll(text.c_str());
    switch (item[0]) {
      case 'b':
        number(static_cast<int8_t>(value));
        break;
      case 'h':
        number(static_cast<int16_t>(value));
        break;
      case 'w':
        number(static_cast<int32_t>(value));
        break;
      case 'q':
        number(static_cast<int64_t>(value));
        break;
      case 'f':
        number(std::strtof(text.c_str(), nullptr));
        break;
      case 's':
        number(static_cast<int16_t>(text.size())), bytes += text;
        break;
      case 'd':
        number(static_cast<int16_t>(value)), bytes.append(14, '\0');
        break;
      default:
        ADD_FAILURE() << "no such item: " << item;
    }
  }
  return toHex(bytes);
}

/// A date with nothing but its year, as `wire` writes it.
inline DateTime year(int16_t value) {
  DateTime date;
  date.year = value;
  return date;
}

/// Expects the record to be written as these digits and read from them, but not from fewer.
template <class Record>
void expectWire(const Record& record, const std::string& digits) {
  EXPECT_EQ(toHex(written(record)), digits);
  const std::string bytes = fromHex(digits);
  Record back;
  EXPECT_TRUE(readFrom(bytes, back));
  EXPECT_EQ(toHex(written(back)), digits);
  for (size_t length = 0; length < bytes.size(); ++length) {
    Record cut;
    EXPECT_FALSE(readFrom(std::string_view(bytes).substr(0, length), cut)) << length;
  }
}

}  // namespace kelvara
