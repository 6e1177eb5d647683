#include "engine/TextInput.h"

#include <algorithm>

namespace kelvara {

namespace {
bool startsCharacter(char byte) { return (byte & 0xC0) != 0x80; }
}  // namespace

int countCharacters(std::string_view text) {
  return static_cast<int>(std::count_if(text.begin(), text.end(), startsCharacter));
}

size_t lastCharacter(std::string_view text) {
  const auto start = std::find_if(text.rbegin(), text.rend(), startsCharacter);
  return start == text.rend() ? text.size() : start - text.rbegin() + 1;
}

}  // namespace kelvara
