#include "engine/Font.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <list>
#include <string>
#include <unordered_map>

#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

/// Searched in this order for characters that the font's own file lacks. A font that the game
/// brings along replaces those of the system.
std::vector<std::string> defaultFaces() {
  const std::string shipped = Files::instance().resolve("fonts/default.ttf");
  if (!shipped.empty()) return {shipped};
  return {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
          "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"};
}

using Face = std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)>;

Face openFace(const std::string& file, int size) {
  if (!TTF_WasInit()) TTF_Init();
  Face face(TTF_OpenFont(file.c_str(), size), TTF_CloseFont);
  // Without kerning a text is as wide as its parts together, wherever it is cut.
  if (face) TTF_SetFontKerning(face.get(), 0);
  return face;
}

bool isIdeograph(char32_t c) {
  return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xAC00 && c <= 0xD7AF) ||
         (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFFEF) || c >= 0x20000;
}

/// An open font costs megabytes and a file descriptor, and rich texts can ask for any size.
constexpr size_t kMostFonts = 64;

struct KeptFont {
  std::string path;
  int size;
  std::unique_ptr<Font> font;
};

/// The most recently used comes first.
std::list<KeptFont>& fonts() {
  static std::list<KeptFont> all;
  return all;
}

/// Lays white letters over those that the picture has.
void lay(const SDL_Surface& letters, Picture& picture, int left, int top) {
  for (int y = std::max(0, -top); y < std::min(letters.h, picture.height - top); ++y) {
    const auto* from = reinterpret_cast<const uint32_t*>(
        static_cast<const uint8_t*>(letters.pixels) + ptrdiff_t{y} * letters.pitch);
    for (int x = std::max(0, -left); x < std::min(letters.w, picture.width - left); ++x) {
      uint8_t* to = picture.at(left + x, top + y);
      to[0] = to[1] = to[2] = 255;
      to[3] = std::max(to[3], static_cast<uint8_t>(from[x] >> 24));
    }
  }
}

}  // namespace

Character nextCharacter(std::string_view text) {
  const auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0u; };
  const uint32_t first = byte(0);
  if (first < 0x80) return {first, 1};
  const size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  char32_t code = first & (0xFF >> (length + 1));
  for (size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return {0xFFFD, 1};
    code = code << 6 | (byte(i) & 0x3F);
  }
  constexpr std::array<char32_t, 5> kSmallest{0, 0, 0x80, 0x800, 0x10000};
  const bool valid = first >= 0xC2 && first < 0xF5 && code >= kSmallest[length] &&
                     code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
  return valid ? Character{code, length} : Character{0xFFFD, 1};
}

bool closesText(char32_t c) {
  constexpr std::u32string_view kClosing = U",.:;!?)]}%’”…、。，．：；！？）］｝」』】》〉〕％";
  return kClosing.find(c) != kClosing.npos;
}

bool mayEndLine(char32_t before, char32_t next) {
  if (next == ' ') return true;
  return before != ' ' && (isIdeograph(before) || isIdeograph(next)) && !closesText(next);
}

struct Font::Faces {
  struct Glyph {
    TTF_Font* face;
    float advance;
  };

  std::vector<std::string> files;  // searched in this order for a character
  int size;
  std::vector<Face> open;
  std::unordered_map<char32_t, Glyph> glyphs;

  Faces(std::string_view own, int size) : files(defaultFaces()), size(size) {
    if (!own.empty()) files.emplace(files.begin(), own);
  }

  /// Null when that file isn't a font.
  TTF_Font* face(size_t index) {
    while (open.size() <= index) {
      const std::string& file = files[open.size()];
      open.push_back(openFace(file, size));
      if (!open.back()) log("{}: the font is broken or missing", file);
    }
    return open[index].get();
  }

  const Glyph& glyph(char32_t code) {
    const auto found = glyphs.find(code);
    if (found != glyphs.end()) return found->second;
    Glyph glyph{nullptr, 0};
    TTF_Font* any = nullptr;
    for (size_t i = 0; i < files.size() && !glyph.face; ++i) {
      TTF_Font* candidate = face(i);
      if (!any) any = candidate;
      if (candidate && TTF_GlyphIsProvided32(candidate, code)) glyph.face = candidate;
    }
    if (!glyph.face) glyph.face = any;
    int advance = 0;
    if (glyph.face && code >= ' ' &&
        TTF_GlyphMetrics32(glyph.face, code, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
      glyph.advance = static_cast<float>(advance);
    return glyphs.emplace(code, glyph).first->second;
  }
};

const Font& Font::of(std::string_view file, float size) {
  const int pixels = std::clamp(static_cast<int>(std::lround(size)), 1, 512);
  const std::string path = file.empty() ? "" : Files::instance().resolve(file);
  std::list<KeptFont>& all = fonts();
  const auto kept = std::find_if(all.begin(), all.end(), [&](const KeptFont& each) {
    return each.size == pixels && each.path == path;
  });
  if (kept != all.end()) {
    all.splice(all.begin(), all, kept);
  } else {
    if (all.size() == kMostFonts) all.pop_back();
    all.push_front({path, pixels, std::unique_ptr<Font>(new Font(path, pixels))});
  }
  return *all.front().font;
}

void Font::purge() { fonts().clear(); }

Font::Font(std::string_view file, int size)
    : faces_(new Faces(file, size)),
      lineHeight_(std::round(size * 1.2f)),
      baseline_(static_cast<int>(std::lround(size * 0.93f))) {}

Font::~Font() = default;

float Font::width(std::string_view text) const {
  float width = 0;
  while (!text.empty()) {
    const Character character = nextCharacter(text);
    width += faces_->glyph(character.code).advance;
    text.remove_prefix(character.length);
  }
  return width;
}

float Font::longestWord(std::string_view text) const {
  float longest = 0, word = 0;
  char32_t before = 0;
  while (!text.empty()) {
    const Character character = nextCharacter(text);
    const bool isBlank = character.code == ' ' || character.code == '\n';
    if (isBlank || mayEndLine(before, character.code)) word = 0;
    if (!isBlank) word += faces_->glyph(character.code).advance;
    longest = std::max(longest, word);
    before = character.code;
    text.remove_prefix(character.length);
  }
  return longest;
}

std::vector<std::string_view> Font::wrap(std::string_view text, float width) const {
  std::vector<std::string_view> lines;
  size_t start = 0;            // of the line
  size_t cut = 0, resume = 0;  // where it can end, and where the next would start
  float used = 0;
  char32_t before = 0;
  for (size_t at = 0; at < text.size();) {
    const Character character = nextCharacter(text.substr(at));
    if (character.code == '\n') {
      lines.push_back(text.substr(start, at - start));
      start = cut = resume = ++at;
      used = 0;
      continue;
    }
    const float advance = faces_->glyph(character.code).advance;
    if (at > start && mayEndLine(before, character.code)) {
      cut = at;
      resume = character.code == ' ' ? at + 1 : at;
    }
    if (width > 0 && used + advance > width && at > start && character.code != ' ') {
      if (cut <= start) cut = resume = at;
      lines.push_back(text.substr(start, cut - start));
      start = cut = resume;
      at = std::max(at, start);
      used = this->width(text.substr(start, at - start));
      continue;
    }
    used += advance;
    at += character.length;
    before = character.code;
  }
  lines.push_back(text.substr(start));
  return lines;
}

void Font::write(Picture& picture, int x, int y, std::string_view text) const {
  float pen = static_cast<float>(x);
  while (!text.empty()) {
    // A run of characters from one face.
    TTF_Font* face = nullptr;
    std::string run;
    float advance = 0;
    while (!text.empty()) {
      const Character character = nextCharacter(text);
      const Faces::Glyph& glyph = faces_->glyph(character.code);
      if (face && glyph.face != face) break;
      face = glyph.face;
      if (character.code >= ' ' && character.code != 0xFFFD)
        run += text.substr(0, character.length);
      advance += glyph.advance;
      text.remove_prefix(character.length);
    }
    SDL_Surface* surface = face && !run.empty()
                               ? TTF_RenderUTF8_Blended(face, run.c_str(), {255, 255, 255, 255})
                               : nullptr;
    if (surface) {
      lay(*surface, picture, static_cast<int>(pen), y + baseline_ - TTF_FontAscent(face));
      SDL_FreeSurface(surface);
    }
    pen += advance;
  }
}

}  // namespace kelvara
