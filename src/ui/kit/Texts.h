#pragma once

#include <string>

#include "base/Format.h"
#include "config/TextStrings.h"

namespace kelvara {

/// The game's text of a key, with its "{}" places filled.
template <class... Args>
std::string str(const char* key, const Args&... args) {
  std::string text = TextStrings::getString(key);
  if constexpr (sizeof...(args) == 0) return text;
  return formatText(text, args...);
}

/// The same for texts with printf-style places.
template <class... Args>
std::string strf(const char* key, const Args&... args) {
  return printfText(TextStrings::getString(key), args...);
}

}  // namespace kelvara
