#include "engine/FontLabel.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/Font.h"
#include "engine/Form.h"
#include "engine/Paint.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

using Fonts = std::map<std::string, RetainRef<BitmapFont>, std::less<>>;

Fonts& fonts() {
  static Fonts all;
  return all;
}

char32_t codeAt(const FormLine& line, std::string_view key) {
  return static_cast<char32_t>(static_cast<int32_t>(line.number(key)));
}

/// Calls `take` with each glyph that the font has for the line, and the pen's position. Returns the
/// width of the line.
template <class Take>
float walk(const BitmapFont& font, std::string_view line, Take take) {
  float pen = 0;
  for (char32_t before = 0; !line.empty();) {
    const Character character = nextCharacter(line);
    line.remove_prefix(character.length);
    const auto found = font.glyphs.find(character.code);
    if (found == font.glyphs.end()) continue;
    const auto kerning =
        font.kernings.find({std::exchange(before, character.code), character.code});
    if (kerning != font.kernings.end()) pen += kerning->second;
    take(found->second, pen);
    pen += found->second.advance;
  }
  return pen;
}

constexpr auto kOnlyMeasure = [](const BitmapFont::Glyph&, float) {};

}  // namespace

BitmapFont* BitmapFont::load(std::string_view file) {
  if (const auto found = fonts().find(file); found != fonts().end()) return found->second;
  auto font = makeRef<BitmapFont>();
  const bool read = readForm(file, "info", [&](const FormLine& line) {
    if (line.word == "common") {
      font->lineHeight = line.amount("lineHeight");
    } else if (line.word == "page") {
      if (line.number("id") != 0)
        throw std::runtime_error("a font can have only one page, with id=0");
      font->texture = TextureCache::instance().load(besideFile(file, line.text("file")));
    } else if (line.word == "char") {
      font->glyphs[codeAt(line, "id")] = {
          {line.amount("x"), line.amount("y"), line.amount("width"), line.amount("height")},
          {line.number("xoffset"), line.number("yoffset")},
          line.number("xadvance", line.number("width"))};
    } else if (line.word == "kerning") {
      font->kernings[{codeAt(line, "first"), codeAt(line, "second")}] = line.number("amount");
    }
  });
  if (!read) font->glyphs.clear();
  return fonts().emplace(file, std::move(font)).first->second;
}

void BitmapFont::purge() { fonts().clear(); }

bool FontLabel::init(std::string_view text, std::string_view file) {
  text_ = text;
  setFont(file);
  return true;
}

void FontLabel::setText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  layOut();
}

void FontLabel::setFont(std::string_view file) {
  font_ = BitmapFont::load(file);
  layOut();
}

void FontLabel::setRoom(float width) {
  if (width == room_) return;
  room_ = width;
  layOut();
}

void FontLabel::layOut() {
  Size size;
  for (std::string_view rest = text_; !rest.empty();) {
    size.width = std::max(size.width, walk(*font_, takeLine(rest), kOnlyMeasure));
    size.height += font_->lineHeight;
  }
  shrunk_ = room_ > 0 && size.width > room_ ? room_ / size.width : 1;
  setContentSize(size.width * shrunk_, size.height * shrunk_);
}

void FontLabel::draw(Canvas& canvas, const Affine& toWorld) {
  if (!font_->texture) return;
  const Paint paint{displayedColour(), displayedOpacity()};
  const Affine place = toWorld * Affine{.a = shrunk_, .d = shrunk_};
  const float width = contentSize().width / shrunk_;
  float top = contentSize().height / shrunk_;
  for (std::string_view rest = text_; !rest.empty(); top -= font_->lineHeight) {
    const std::string_view line = takeLine(rest);
    const float room = alignX_ == AlignX::Left ? 0 : width - walk(*font_, line, kOnlyMeasure);
    const float left = alignX_ == AlignX::Centre ? room / 2 : room;
    walk(*font_, line, [&](const BitmapFont::Glyph& glyph, float pen) {
      const Rect& area = glyph.area;
      drawPart(canvas, place, font_->texture, area,
               {left + pen + glyph.offset.x, top - glyph.offset.y - area.height, area.width,
                area.height},
               paint);
    });
  }
}

}  // namespace kelvara
