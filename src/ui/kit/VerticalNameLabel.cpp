#include "ui/kit/VerticalNameLabel.h"

#include <algorithm>

#include "base/Surroundings.h"
#include "config/TextStrings.h"
#include "engine/Font.h"
#include "engine/FontLabel.h"
#include "engine/TextInput.h"

namespace kelvara {

namespace {

constexpr float kBlockSize = 72, kBlockScale = 0.8f;
constexpr float kWordScale = 0.67f, kWordRoom = 200;  // it may be wider than its block

bool holdsIdeographs(std::string_view text) {
  constexpr char32_t kFirstIdeograph = 0x2E80;
  while (!text.empty()) {
    const Character next = nextCharacter(text);
    if (next.code >= kFirstIdeograph) return true;
    text.remove_prefix(next.length);
  }
  return false;
}

}  // namespace

bool VerticalNameLabel::init(int style, std::string_view text, std::string_view font) {
  setAnchorPoint(0.5f, 0.5f);
  setCascadeColour(true);
  setCascadeOpacity(true);
  text_ = text;
  if (style == Block) {
    setContentSize(kBlockSize, kBlockSize);
    isWord_ = !holdsIdeographs(text_);
    isWord_ ? writeWord(font) : write(text_, 2, font, 16, 36, kBlockScale);
  } else if (style == Column) {
    // The room and the steps are those of the untranslated name.
    const int count = countCharacters(text_);
    setContentSize(48, std::max(150.0f, count * 50.0f));
    if (Surroundings::instance().language() != 0) text_ = TextStrings::getName(text_);
    write(text_, 1, font, 25, count < 3 ? 75 : 50, 1);
  }
  return true;
}

void VerticalNameLabel::writeWord(std::string_view font) {
  FontLabel* word = FontLabel::create(text_, font);
  word->setPosition(kBlockSize / 2, kBlockSize / 2);
  word->setScale(std::min(kWordScale, kWordRoom / std::max(word->contentSize().width, 1.0f)));
  addChild(word);
}

void VerticalNameLabel::write(std::string_view text, int charactersPerLine, std::string_view font,
                              float top, float step, float scale) {
  for (float y = contentSize().height - top; !text.empty(); y -= step) {
    size_t length = 0;
    for (int i = 0; i < charactersPerLine && length < text.size(); ++i)
      length += nextCharacter(text.substr(length)).length;
    FontLabel* line = FontLabel::create(text.substr(0, length), font);
    line->setPosition(contentSize().width / 2, y);
    line->setScale(scale);
    addChild(line);
    text.remove_prefix(length);
  }
}

}  // namespace kelvara
