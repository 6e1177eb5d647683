#pragma once

#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/Picture.h"

namespace kelvara {

/// A TrueType font in one size. Lines are always 1.2 times as high as the size, so that layouts
/// don't depend on which font is installed. Characters that the file lacks come from other fonts.
class Font {
 public:
  /// An empty or unknown file name gives the default font, which covers many scripts. Only recently
  /// used fonts stay open: call this again instead of keeping the reference.
  static const Font& of(std::string_view file, float size);
  /// Closes all fonts: needed after a patch has changed files.
  static void purge();
  ~Font();

  float lineHeight() const { return lineHeight_; }
  /// The width of one line of UTF-8 text.
  float width(std::string_view text) const;
  /// The width of the widest word: in lines at least that wide, `wrap` cuts none.
  float longestWord(std::string_view text) const;
  /// The text in lines of at most `width`, cut where `mayEndLine` allows or, for a word that is
  /// wider than a line, anywhere. A width of 0 cuts only at line feeds.
  std::vector<std::string_view> wrap(std::string_view text, float width) const;
  /// Writes one line in white, its top left corner at (x, y) pixels of the picture.
  void write(Picture& picture, int x, int y, std::string_view text) const;

 private:
  struct Faces;
  Font(std::string_view file, int size);

  std::unique_ptr<Faces> faces_;
  float lineHeight_;
  int baseline_;
};

/// Whether a line may end between the two characters: before spaces and on both sides of an
/// ideograph, but a full stop, comma or closing bracket begins no line.
bool mayEndLine(char32_t before, char32_t next);
/// Whether the character is closing punctuation, which begins no line.
bool closesText(char32_t c);

/// The first UTF-8 character of a text, which must not be empty. An invalid one is treated as
/// U+FFFD, one byte long.
struct Character {
  char32_t code;
  size_t length;
};
Character nextCharacter(std::string_view text);

}  // namespace kelvara
