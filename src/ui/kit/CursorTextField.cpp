#include "ui/kit/CursorTextField.h"

#include <cmath>

#include "engine/Director.h"
#include "engine/Font.h"
#include "ui/kit/Looks.h"
#include "ui/kit/Motions.h"
#include "ui/kit/Texts.h"
#include "ui/kit/TouchPriority.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

/// A touch that moves further isn't a tap.
constexpr float kTapDistance = 20;

bool isAdmitted(char c) {
  return (c >= 'a' && c <= 'z') || (c >= '@' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' ||
         c == '_';
}

/// The longest prefix of the text that fits into `bytes` without splitting a character.
std::string_view firstCharacters(std::string_view text, ptrdiff_t bytes) {
  size_t end = 0;
  while (end < text.size()) {
    const size_t next = end + nextCharacter(text.substr(end)).length;
    if (std::cmp_greater(next, bytes)) break;
    end = next;
  }
  return text.substr(0, end);
}

}  // namespace

CursorTextField::CursorTextField() {
  setTouchPriority(touch::kTextField);
  setTouchEnabled(true);
}

bool CursorTextField::init(std::string_view placeholder, std::string_view font, float size,
                           Size box, AlignX x) {
  if (!TextField::init(placeholder, font, size, box, x)) return false;
  cursor_ = sprite("UI/Common/cursor.jpg");
  placeCursor();
  cursor_->setVisible(false);
  addChild(cursor_);
  return true;
}

void CursorTextField::setText(std::string_view text) {
  setInput(text, hidden_ ? std::string(text.size(), '*') : std::string(text));
  placeCursor();
}

void CursorTextField::placeCursor() {
  cursor_->setPosition(input().empty() ? 0 : contentSize().width, contentSize().height / 2);
}

void CursorTextField::setColour(Colour colour) {
  TextField::setColour(colour);
  cursor_->setColour(colour);
}

void CursorTextField::openIME() {
  if (clears_) setText("");
  attach();
}

void CursorTextField::closeIME() { detach(); }

void CursorTextField::attach() {
  placeCursor();
  cursor_->setVisible(true);
  if (!cursor_->hasActions()) cursor_->runAction(blink(0.25f));
  TextField::attach();
}

void CursorTextField::detach() {
  cursor_->setVisible(false);
  cursor_->stopAllActions();
  TextField::detach();
}

void CursorTextField::insertText(std::string_view typed) {
  if (typed == "\n") return closeIME();
  const std::string visible = withoutControls(typed);
  const std::string_view text = firstCharacters(visible, limit_ - std::ssize(input()));
  if (!text.empty() && checkInsertText(text)) setText(input() + std::string(text));
}

void CursorTextField::deleteBackward() {
  const std::string text = input();
  setText(std::string_view(text).substr(0, text.size() - lastCharacter(text)));
}

bool CursorTextField::checkInsertText(std::string_view text) {
  if (!checked_ || isAdmitted(text[0])) return true;
  closeIME();
  UICommon::tell(str("ERROR_INPUT"));
  return false;
}

void CursorTextField::registerWithTouchDispatcher() {
  // Doesn't swallow touches: a tap elsewhere closes the keyboard and still has its effect.
  Director::instance().touches().add(this, touchPriority(), false);
}

void CursorTextField::onTouchEnded(const Touch& touch) {
  const Point way = touch.location - touch.start;
  if (std::abs(way.x) > kTapDistance || std::abs(way.y) > kTapDistance) return;
  if (isInTextField(touch)) {
    openIME();
  } else {
    closeIME();
  }
}

Rect CursorTextField::getRect() const {
  const Size own = contentSize(), area = designedSize_;
  const Point anchor = anchorPoint();
  return {anchor.x * (own.width - area.width), anchor.y * (own.height - area.height), area.width,
          area.height};
}

bool CursorTextField::isInTextField(const Touch& touch) const {
  return designedSize_ != Size{} && getRect().contains(toNode(touch.location));
}

}  // namespace kelvara
