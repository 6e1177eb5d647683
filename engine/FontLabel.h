#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/Label.h"

namespace kelvara {

/// A font whose letters are parts of one texture.
struct BitmapFont : Ref {
  struct Glyph {
    Rect area;          // on the texture, from its top left
    Point offset;       // from the pen, at the top of the line, to the area's top left
    float advance = 0;  // of the pen
  };
  RetainRef<Texture> texture;
  std::unordered_map<char32_t, Glyph> glyphs;
  std::map<std::pair<char32_t, char32_t>, float> kernings;  // extra space between two letters
  float lineHeight = 0;

  /// Reads a font file once. A missing or broken one gives, with one log line, no glyphs.
  static BitmapFont* load(std::string_view file);
  static void purge();
};

/// A text in a bitmap font: titles, and numbers from a digit atlas. Characters that the font lacks
/// are left out.
class FontLabel : public Node {
 public:
  FontLabel() { setAnchorPoint(0.5f, 0.5f); }
  static FontLabel* create(std::string_view text, std::string_view file) {
    return make<FontLabel>(text, file);
  }
  bool init(std::string_view text, std::string_view file);

  void setText(std::string_view text);
  const std::string& text() const override { return text_; }
  void setFont(std::string_view file);
  /// A wider text is shrunk to fit, and so are later ones. A width of 0 is no limit.
  void setRoom(float width);
  /// Aligns the lines of a text that has several.
  void setAlignment(AlignX x) { alignX_ = x; }

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  void layOut();

  std::string text_;
  RetainRef<BitmapFont> font_;
  AlignX alignX_ = AlignX::Left;
  float room_ = 0;
  float shrunk_ = 1;  // the scale that fits the room
};

}  // namespace kelvara
