#pragma once

#include <string>

#include "base/Format.h"
#include "config/TextStrings.h"

namespace kelvara {

/// The game's text of a key, with its "{}" placeholders filled in.
template <class... Args>
std::string str(const char* key, const Args&... args) {
  std::string text = TextStrings::getString(key);
  if constexpr (sizeof...(args) == 0) return text;
  return formatText(text, args...);
}

/// The same for texts with printf-style placeholders.
template <class... Args>
std::string strf(const char* key, const Args&... args) {
  return printfText(TextStrings::getString(key), args...);
}

/// The text of a key with hours, minutes and seconds filled in. The hours don't wrap.
inline std::string clockText(const char* key, int64_t seconds) {
  return str(key, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

/// "01:02:03"
inline std::string clockDigits(int64_t seconds) {
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace kelvara
