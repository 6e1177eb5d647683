#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "base/Host.h"

namespace kelvara {

/// Receives what is typed while it is the director's text input.
class TextInput {
 public:
  /// UTF-8; the return key comes as "\n".
  virtual void insertText(std::string_view text) = 0;
  virtual void deleteBackward() = 0;
  /// The back key calls this instead of the back handlers.
  virtual void endInput() = 0;
  virtual Keyboard keyboard() const { return Keyboard::Text; }

 protected:
  ~TextInput() = default;
};

/// The text without its control characters, which nobody would see. Line feeds stay.
std::string withoutControls(std::string_view text);
/// The number of characters of a UTF-8 text.
int countCharacters(std::string_view text);
/// The length in bytes of what looks like its last character: an emoji may be made of several.
size_t lastCharacter(std::string_view text);

}  // namespace kelvara
