#pragma once

#include <locale.h>
#include <stdlib.h>

namespace kelvara {

/// `strtod`, but always with a decimal point: Java sets the user's locale for the whole process.
/// The phones' C++ library has no `std::from_chars` for floating point.
inline double readDecimal(const char* text, char** end) {
  static const locale_t plain = newlocale(LC_NUMERIC_MASK, "C", nullptr);
  return strtod_l(text, end, plain);
}

}  // namespace kelvara
