#include "engine/Label.h"

#include <cmath>

#include "engine/Font.h"
#include "engine/Paint.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

/// Letters extend slightly beyond their line and box.
constexpr int kMargin = 4;

/// Text of several lines is cut rather than shrunk below this size, which nobody could read.
constexpr float kSmallestInLines = 10;

/// The share of the free space that lies before the text, by alignment.
constexpr float kBefore[] = {0, 0.5f, 1};

}  // namespace

bool Label::init(std::string_view text, std::string_view font, float size, Size box, AlignX x,
                 AlignY y) {
  text_ = text;
  font_ = font;
  size_ = size;
  box_ = box;
  alignX_ = x;
  alignY_ = y;
  layOut();
  return true;
}

void Label::setText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  layOut();
}

void Label::setFont(std::string_view file) {
  font_ = file;
  layOut();
}

void Label::setFontSize(float size) {
  size_ = size;
  layOut();
}

void Label::setBox(Size box) {
  if (box == box_) return;
  box_ = box;
  layOut();
}

void Label::setAlignment(AlignX x, AlignY y) {
  alignX_ = x;
  alignY_ = y;
  texture_ = nullptr;
}

void Label::setRoom(Size room) {
  if (room == room_) return;
  room_ = room;
  layOut();
}

void Label::setShadow(int style, float size, Colour colour, uint8_t opacity) {
  shadow_ = style == 0 ? 0 : size;
  shadowColour_ = colour;
  shadowOpacity_ = opacity;
}

void Label::layOut() {
  texture_ = nullptr;
  breakLines(size_, box_);
  // Lines below the box aren't drawn, so a part of the text would be missing.
  const auto isCut = [this] {
    const float lines = static_cast<float>(lines_.size());
    return lines > 1 && Font::of(font_, written_).lineHeight() * lines > box_.height + kMargin;
  };
  while (box_.height > 0 && isCut() && written_ > kSmallestInLines) breakLines(written_ - 1, box_);
  if (room_.width > 0 && contentSize().width > room_.width) shrink();
}

void Label::breakLines(float size, Size box) {
  written_ = size;
  const Font& font = Font::of(font_, size);
  lines_.clear();
  float widest = 0;
  for (std::string_view line : font.wrap(text_, box.width)) {
    widest = std::max(widest, font.width(line));
    lines_.emplace_back(line);
  }
  const float height = font.lineHeight() * static_cast<float>(lines_.size());
  setContentSize(box.width > 0 ? box.width : widest, box.height > 0 ? box.height : height);
}

void Label::shrink() {
  constexpr float kLargestInLines = 16, kSmallestWord = 8;
  const auto holdsWords = [this](float size) {
    return Font::of(font_, size).longestWord(text_) <= room_.width;
  };
  // A word stays whole unless it would be too small to read.
  const bool staysWhole = holdsWords(kSmallestWord);
  float inOneLine = std::floor(size_ * room_.width / contentSize().width);
  for (float size = std::min(size_, kLargestInLines); room_.height > 0 && size > inOneLine;
       --size) {
    if (staysWhole && !holdsWords(size)) continue;
    breakLines(size, {room_.width, 0});
    if (contentSize().height <= room_.height || size <= kSmallestInLines) return;
  }
  // Letters are whole pixels wide, so the line may still be a little too wide.
  do breakLines(inOneLine, {});
  while (contentSize().width > room_.width && --inOneLine > 0);
}

float Label::leftOf(const std::string& line) const {
  return (contentSize().width - Font::of(font_, written_).width(line)) *
         kBefore[static_cast<int>(alignX_)];
}

float Label::end() const {
  return leftOf(lines_.back()) + Font::of(font_, written_).width(lines_.back());
}

RetainRef<Texture> Label::write() const {
  const Font& font = Font::of(font_, written_);
  const Size size = contentSize();
  const auto pixels = [](float length) {
    return static_cast<int>(std::ceil(std::clamp(length, 0.0f, kLargest))) + 2 * kMargin;
  };
  Picture picture(pixels(size.width), pixels(size.height));
  const float height = font.lineHeight() * static_cast<float>(lines_.size());
  float y = std::max(0.0f, (size.height - height) * kBefore[static_cast<int>(alignY_)]);
  for (const std::string& line : lines_) {
    font.write(picture, kMargin + static_cast<int>(leftOf(line)), kMargin + static_cast<int>(y),
               line);
    y += font.lineHeight();
  }
  return TextureCache::instance().make(picture);
}

void Label::draw(Canvas& canvas, const Affine& toWorld) {
  if (text_.empty() || !canvas.wantsPixels()) return;
  if (!texture_) texture_ = write();
  const Rect whole = texture_->whole();
  const Rect place{-kMargin, contentSize().height + kMargin - whole.height, whole.width,
                   whole.height};
  const uint8_t opacity = displayedOpacity();
  if (shadow_ > 0)
    drawPart(canvas, toWorld, texture_, whole,
             {place.x + shadow_, place.y - shadow_, place.width, place.height},
             {shadowColour_, static_cast<uint8_t>(opacity * shadowOpacity_ / 255)});
  drawPart(canvas, toWorld, texture_, whole, place, {displayedColour(), opacity});
}

}  // namespace kelvara
