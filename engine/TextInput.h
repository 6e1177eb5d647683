#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "base/Host.h"

namespace kelvara {

/// Takes what is typed while the director's text input points to it.
class TextInput {
 public:
  /// UTF-8; the return key comes as "\n".
  virtual void insertText(std::string_view text) = 0;
  virtual void deleteBackward() = 0;
  /// The back key does it, and nobody else hears of that press.
  virtual void endInput() = 0;
  virtual Keyboard keyboard() const { return Keyboard::Text; }

 protected:
  ~TextInput() = default;
};

/// What was typed, but for control characters other than line feeds: nobody would see them.
std::string withoutControls(std::string_view text);
/// The number of characters of a UTF-8 text.
int countCharacters(std::string_view text);
/// The number of bytes that look like its last character: an emoji may be made of several.
size_t lastCharacter(std::string_view text);

}  // namespace kelvara
