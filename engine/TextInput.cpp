#include "engine/TextInput.h"

#include <algorithm>

#include "engine/Font.h"

namespace kelvara {

namespace {
bool startsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

constexpr char32_t kJoiner = 0x200D;

/// What only changes the emoji before it: its skin, its form, the kind of a flag.
bool belongsToEmoji(char32_t c) {
  return c == kJoiner || c == 0x20E3 || (c >= 0xFE00 && c <= 0xFE0F) ||
         (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F);
}

/// Two of these letters are the flag of a country.
bool isFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }
}  // namespace

std::string withoutControls(std::string_view text) {
  std::string kept;
  while (!text.empty()) {
    const auto [code, length] = nextCharacter(text);
    const bool controls = code < ' ' || (code >= 0x7F && code < 0xA0);
    if (!controls || code == '\n') kept += text.substr(0, length);
    text.remove_prefix(length);
  }
  return kept;
}

int countCharacters(std::string_view text) {
  return static_cast<int>(std::count_if(text.begin(), text.end(), startsCharacter));
}

size_t lastCharacter(std::string_view text) {
  size_t start = 0;
  char32_t before = 0;
  for (size_t at = 0; at < text.size();) {
    const auto [code, length] = nextCharacter(text.substr(at));
    const bool endsFlag = isFlagLetter(code) && isFlagLetter(before);
    if (!endsFlag && before != kJoiner && !belongsToEmoji(code)) start = at;
    before = endsFlag ? 0 : code;
    at += length;
  }
  return text.size() - start;
}

}  // namespace kelvara
