#include <fmt/format.h>

#include <tuple>

#include "engine/Font.h"
#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

std::string encode(char32_t code) {
  if (code < 0x80) return {static_cast<char>(code)};
  if (code < 0x800)
    return {static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 0x3F))};
  return {static_cast<char>(0xE0 | code >> 12), static_cast<char>(0x80 | (code >> 6 & 0x3F)),
          static_cast<char>(0x80 | (code & 0x3F))};
}

std::vector<char32_t> letters(bool digits) {
  std::vector<char32_t> codes;
  const auto add = [&](char32_t first, char32_t last) {
    for (char32_t code = first; code <= last; ++code) codes.push_back(code);
  };
  if (digits) {
    add('/', ':');
  } else {
    add(' ', '~');
    add(0xA1, 0x17F);
    add(0x401, 0x45F);
    add(0x2013, 0x2014);
    add(0x2018, 0x201D);
    add(0x2026, 0x2026);
  }
  return codes;
}

}  // namespace

/// The row's height is that of a line; kind "digits" has "/", "0" to "9" and ":" only.
bool paintFont(const Row& row) {
  const std::lock_guard lock(fontMutex);
  const float line = static_cast<float>(row.height), edge = std::max(1.0f, line / 16);
  const float size = line / 1.2f;
  const Font& font = Font::of({}, size);
  const Palette& tone = palette(wordAt(row, 0, "white"));
  const int cell = row.height + 2 * static_cast<int>(std::ceil(edge));
  constexpr int kWidth = 1024;
  int x = 0, y = 0;
  std::string glyphs;
  std::vector<std::tuple<std::string, int, int, int>> places;
  for (char32_t code : letters(row.kind == "digits")) {
    const std::string text = encode(code);
    const float advance = font.width(text) + edge;
    const int width = static_cast<int>(std::ceil(advance + 2 * edge)) + 1;
    if (x + width > kWidth) {
      x = 0;
      y += cell;
    }
    places.emplace_back(text, x, y, width);
    glyphs +=
        fmt::format("char id={} x={} y={} width={} height={} xoffset={} yoffset={} xadvance={}\n",
                    static_cast<uint32_t>(code), x, y, width, cell, -std::ceil(edge),
                    -std::ceil(edge), std::round(advance));
    x += width;
  }
  Picture picture(kWidth, y + cell);
  for (const auto& [text, left, top, width] : places) {
    Picture one(width, cell);
    write(one, text, static_cast<float>(width) / 2, static_cast<float>(cell) / 2, size, 1e6f,
          tone.name == "white" ? kWhite : tone.base, edge);
    paste(picture, one, left, top);
  }
  const std::string name = fileName(row.path);
  return writeFile(row.path,
                   fmt::format("info face=sample\ncommon lineHeight={}\npage id=0 file={}.png\n{}",
                               row.height, name, glyphs)) &&
         writeFile(row.path + ".png", encodePicture(picture));
}

}  // namespace kelvara::painter
