#pragma once

#include <optional>
#include <string_view>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/NineSlice.h"

namespace kelvara {

/// A control with a title on a background. Each state may have its own title and background;
/// otherwise it shows those of the normal state.
class Button : public Control {
 public:
  Button();
  static Button* create() { return make<Button>(); }
  static Button* create(NineSlice* background) { return make<Button>(nullptr, background); }
  static Button* create(Node* title, NineSlice* background) {
    return make<Button>(title, background);
  }
  static Button* create(std::string_view title, std::string_view font, float size) {
    return make<Button>(Label::create(title, font, size), nullptr);
  }
  bool init() { return true; }
  bool init(Node* title, NineSlice* background);

  void setTitle(Node* title, State state = Normal);
  /// Changes the text of the title if it is a `Label`; otherwise replaces the title with one.
  void setTitle(std::string_view text, State state = Normal);
  void setTitleColour(Colour colour, State state = Normal);
  void setBackground(NineSlice* background, State state = Normal);
  /// The state's own title and background, or null.
  Node* title(State state = Normal) const;
  NineSlice* background(State state = Normal) const;
  /// The title that is shown now.
  Node* shownTitle() const;

  /// On by default: the background is as large as the title and its margins. Off, the button has
  /// the size of the background.
  void setFitsTitle(bool fits);
  /// Sets the size of all backgrounds, including later ones, and turns off `setFitsTitle`.
  void setPreferredSize(Size size);
  void setPreferredSize(float width, float height) { setPreferredSize({width, height}); }

  /// On by default, to 1.1 times the size.
  void setZoomsOnTouch(bool zooms) { zooms_ = zooms; }
  void setZoomScale(float scale) { zoomScale_ = scale; }

  void setHighlighted(bool highlighted) override;
  void setOpacity(uint8_t opacity) override;
  void layout() override;
  /// While zoomed, the button still reacts only within its normal size.
  bool isTouchInside(const Touch& touch) const override;
  void onExit() override;

 private:
  struct Look {
    RetainRef<Node> title;
    RetainRef<NineSlice> background;
    Size size;  // of the background while `fitsTitle_` is off
    std::optional<Colour> colour;
  };
  Look& look(State state);
  const Look& look(State state) const { return const_cast<Button*>(this)->look(state); }
  void replace(Node* old, Node* next, int z);
  void tint(Node* title, std::optional<Colour> colour);
  bool shows(const Node* node) const;

  Look looks_[4];
  RetainRef<Node> tinted_;  // the title that has a state's colour; its own is kept in `untinted_`
  Colour untinted_;
  bool fitsTitle_ = true, zooms_ = true;
  float zoomScale_ = 1.1f;
  Size preferredSize_;
};

}  // namespace kelvara
