#include "engine/TextField.h"

#include "engine/Director.h"
#include "engine/TextInput.h"

namespace kelvara {

bool TextField::init(std::string_view placeholder, std::string_view font, float size, Size box,
                     AlignX x) {
  placeholder_ = placeholder;
  if (!Label::init(placeholder, font, size, box, x, AlignY::Centre)) return false;
  show({});
  return true;
}

void TextField::setInput(std::string_view text, std::string_view shown) {
  // Either may point into the text that is replaced.
  const std::string visible(shown);
  input_ = std::string(text);
  show(visible);
}

void TextField::show(std::string_view text) {
  const bool empty = input_.empty();
  setText(empty ? std::string_view(placeholder_) : text);
  Label::setColour(empty ? placeholderColour_ : textColour_);
}

void TextField::setPlaceholderColour(Colour colour) {
  placeholderColour_ = colour;
  if (input_.empty()) Label::setColour(colour);
}

void TextField::setColour(Colour colour) {
  textColour_ = colour;
  if (!input_.empty()) Label::setColour(colour);
}

void TextField::attach() { Director::instance().setTextInput(this); }

void TextField::detach() {
  if (isAttached()) Director::instance().setTextInput(nullptr);
}

bool TextField::isAttached() const {
  return Director::instance().textInput() == static_cast<const TextInput*>(this);
}

void TextField::insertText(std::string_view text) {
  if (text == "\n") return detach();
  setInput(input_ + withoutControls(text));
}

void TextField::deleteBackward() {
  const std::string_view text = input_;
  setInput(text.substr(0, text.size() - lastCharacter(text)));
}

void TextField::onExit() {
  detach();
  Label::onExit();
}

}  // namespace kelvara
