#include "ui/kit/VerticalNameLabel.h"

#include "base/Surroundings.h"
#include "config/TextStrings.h"
#include "engine/Font.h"
#include "engine/FontLabel.h"
#include "engine/TextInput.h"

namespace kelvara {

bool VerticalNameLabel::init(int style, std::string_view text, std::string_view font) {
  setAnchorPoint(0.5f, 0.5f);
  setCascadeColour(true);
  setCascadeOpacity(true);
  text_ = text;
  if (style == Block) {
    setContentSize(72, 72);
    write(text_, 2, font, 16, 36, 0.8f);
  } else if (style == Column) {
    // The room and the steps are those of the untranslated name.
    const int count = countCharacters(text_);
    setContentSize(48, std::max(150.0f, count * 50.0f));
    if (Surroundings::instance().language() != 0) text_ = TextStrings::getName(text_);
    write(text_, 1, font, 25, count < 3 ? 75 : 50, 1);
  }
  return true;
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
