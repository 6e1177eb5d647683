#pragma once

#include <string_view>

#include "engine/TextField.h"

namespace kelvara {

class Sprite;

/// A text field of one line, with a blinking cursor. A tap within its area opens the keyboard, one
/// elsewhere closes it.
class CursorTextField : public TextField {
 public:
  static CursorTextField* textFieldWithPlaceHolder(std::string_view placeholder,
                                                   std::string_view font, float size,
                                                   Colour placeholderColour) {
    auto* field = make<CursorTextField>(placeholder, font, size, Size{}, AlignX::Left);
    field->setPlaceholderColour(placeholderColour);
    return field;
  }
  static CursorTextField* textFieldWithPlaceHolder(std::string_view placeholder, Size box,
                                                   AlignX alignment, std::string_view font,
                                                   float size) {
    return make<CursorTextField>(placeholder, font, size, box, alignment);
  }
  CursorTextField();
  bool init(std::string_view placeholder, std::string_view font, float size, Size box, AlignX x);

  /// The size of the area for taps, which has the same anchor as the field. Without a size no tap
  /// opens the keyboard.
  void setDesignedSize(Size size) { designedSize_ = size; }
  Size getDesignedSize() const { return designedSize_; }
  /// The area for taps, in the field's own space.
  Rect getRect() const;
  /// The maximum length in bytes, 30 by default. Pasted text is cut off there.
  void setLimitNum(int limit) { limit_ = limit; }
  int getLimitNum() const { return limit_; }
  /// Shows a star for each byte.
  void setIsPsw(bool hidden) { hidden_ = hidden; }
  bool getIsPsw() const { return hidden_; }
  /// Admits only letters, digits and "@._"; other characters close the keyboard, with a notice.
  /// When several arrive at once, only the first is checked.
  void setCheck(bool on) { checked_ = on; }
  /// Every tap in the area empties the field.
  void setTouchClear(bool on) { clears_ = on; }

  /// Replaces the input, and shows it as if it had been typed.
  void setText(std::string_view text);
  void setColour(Colour colour) override;

  void openIME();
  void closeIME();

  void attach() override;
  void detach() override;
  void insertText(std::string_view text) override;
  void deleteBackward() override;
  Keyboard keyboard() const override { return hidden_ ? Keyboard::Password : Keyboard::Text; }
  void registerWithTouchDispatcher() override;
  bool onTouchBegan(const Touch&) override { return true; }
  void onTouchEnded(const Touch& touch) override;

 private:
  bool checkInsertText(std::string_view text);
  bool isInTextField(const Touch& touch) const;
  void placeCursor();

  Sprite* cursor_ = nullptr;
  Size designedSize_;
  int limit_ = 30;
  bool hidden_ = false, checked_ = false, clears_ = false;
};

}  // namespace kelvara
