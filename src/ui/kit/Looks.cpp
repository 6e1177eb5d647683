#include "ui/kit/Looks.h"

namespace kelvara {

Label* shadow(Label* label, Colour colour, float size) {
  label->setShadow(1, size, colour);
  return label;
}

void backgrounds(Button* button, std::string_view file, std::string_view disabledFile,
                 std::string_view selectedFile) {
  if (file.empty()) return;  // the button is then as large as its title
  button->setFitsTitle(false);
  button->setBackground(NineSlice::create(file));
  if (!disabledFile.empty())
    button->setBackground(NineSlice::create(disabledFile), Control::Disabled);
  if (!selectedFile.empty())
    button->setBackground(NineSlice::create(selectedFile), Control::Selected);
}

Sprite* sprite(std::string_view file) {
  Sprite* sprite = Sprite::create();
  sprite->setPicture(file);
  return sprite;
}

}  // namespace kelvara
