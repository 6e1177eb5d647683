#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/NineSlice.h"
#include "engine/TextInput.h"

namespace kelvara {

/// A box to type text into: a tap starts editing, the return key or a tap elsewhere ends it.
class EditBox : public Control, public TextInput {
 public:
  enum class InputMode { Any, Numeric };

  EditBox() { setIgnoresAnchor(false); }
  static EditBox* create(Size size, NineSlice* background) {
    return make<EditBox>(size, background);
  }
  bool init(Size size, NineSlice* background);

  const std::string& text() const override { return text_; }
  void setText(std::string_view text);
  void setFont(std::string_view file, float size);
  void setFontColour(Colour colour);
  /// White, the default, shows the background as it is; a dark colour makes light text readable.
  void setBackgroundTint(Colour colour);
  /// Shown while there is no text, in the font of the text.
  void setPlaceholder(std::string_view text);
  /// Where the text lies in the box: (0, 0.5), the default, is at the left.
  void setTextAnchor(Point anchor);

  /// In characters; 0 is no limit. Applies to what is typed, not to `setText`.
  void setMaxLength(int characters) { maxLength_ = characters; }
  void setInputMode(InputMode mode) { mode_ = mode; }
  void setPassword(bool hidden);

  /// Not called when the box leaves the stage while it is edited.
  void onEditingEnded(std::function<void()> handler) { ended_ = std::move(handler); }
  void startEditing();
  void endEditing();
  bool isEditing() const;

  void insertText(std::string_view text) override;
  void deleteBackward() override;
  void endInput() override { endEditing(); }
  Keyboard keyboard() const override;
  using Control::setContentSize;
  void setContentSize(Size size) override;
  void layout() override;
  bool clipsChildren() const override { return true; }
  void onTouchEnded(const Touch& touch) override;
  void onExit() override;

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  void stop();

  NineSlice* background_ = nullptr;
  Label* label_ = nullptr;
  Node* outside_ = nullptr;  // gets touches beside the box during editing
  std::string text_, placeholder_;
  Colour colour_;
  Point textAnchor_{0, 0.5f};
  int maxLength_ = 0;
  InputMode mode_ = InputMode::Any;
  bool password_ = false;
  std::function<void()> ended_;
};

}  // namespace kelvara
