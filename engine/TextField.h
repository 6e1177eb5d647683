#pragma once

#include "engine/Label.h"
#include "engine/TextInput.h"

namespace kelvara {

/// A label that can be typed into. It has three texts: the stored one, the one that is shown for
/// it, and a placeholder for when nothing is stored.
///
/// A subclass that overrides `insertText` or `deleteBackward` decides itself what is stored.
class TextField : public Label, public TextInput {
 public:
  ~TextField() override { TextField::detach(); }
  static TextField* create(std::string_view placeholder, std::string_view font, float size,
                           Size box = {}, AlignX x = AlignX::Centre) {
    return make<TextField>(placeholder, font, size, box, x);
  }
  bool init(std::string_view placeholder, std::string_view font, float size, Size box = {},
            AlignX x = AlignX::Centre);

  const std::string& input() const { return input_; }
  void setInput(std::string_view text) { setInput(text, text); }
  /// Stores `text` and shows `shown` for it.
  void setInput(std::string_view text, std::string_view shown);
  void setPlaceholderColour(Colour colour);
  /// The colour of the text; the placeholder has its own.
  void setColour(Colour colour) override;

  /// What is typed goes to this field from `attach` until `detach` or its exit.
  virtual void attach();
  virtual void detach();
  bool isAttached() const;

  /// A line feed comes alone, as "\n", and ends the input.
  void insertText(std::string_view text) override;
  void deleteBackward() override;
  void endInput() override { detach(); }
  void onExit() override;

 private:
  void show(std::string_view text);

  std::string input_, placeholder_;
  Colour textColour_, placeholderColour_{127, 127, 127};
};

}  // namespace kelvara
