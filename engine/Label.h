#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace kelvara {

enum class AlignX : uint8_t { Left, Centre, Right };
enum class AlignY : uint8_t { Top, Centre, Bottom };

/// A text in a TrueType font. Its content size is always up to date.
class Label : public Node {
 public:
  /// The longest side that is drawn: 4096 pixels less the margins.
  static constexpr float kLargest = 4088;

  Label() { setAnchorPoint(0.5f, 0.5f); }
  /// An empty or unknown font is the default one. The text wraps at the width of the box; several
  /// lines are shrunk to fit its height. Where either is 0, the box is as large as the text.
  static Label* create(std::string_view text = {}, std::string_view font = {}, float size = 24,
                       Size box = {}, AlignX x = AlignX::Centre, AlignY y = AlignY::Top) {
    return make<Label>(text, font, size, box, x, y);
  }
  bool init(std::string_view text, std::string_view font, float size, Size box, AlignX x, AlignY y);

  void setText(std::string_view text);
  const std::string& text() const override { return text_; }
  void setFont(std::string_view file);
  void setFontSize(float size);
  float fontSize() const { return size_; }
  void setBox(Size box);
  void setAlignment(AlignX x, AlignY y = AlignY::Top);
  /// A text that is wider than `room` is shrunk to fit, and so are later ones; a very long one may
  /// wrap into as many lines as the height allows. A width of 0 is no limit.
  void setRoom(Size room);

  /// Where the last line ends, from the left of the box.
  float end() const;

  /// Style 1 is a shadow `size` points to the lower right, 0 none.
  void setShadow(int style, float size, Colour colour, uint8_t opacity = 255);

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  void layOut();
  void breakLines(float size, Size box);
  void shrink();
  float leftOf(const std::string& line) const;
  RetainRef<Texture> write() const;

  std::string text_, font_;
  float size_ = 24;
  Size box_, room_;
  AlignX alignX_ = AlignX::Centre;
  AlignY alignY_ = AlignY::Top;
  float shadow_ = 0;
  Colour shadowColour_ = kBlack;
  uint8_t shadowOpacity_ = 255;

  float written_ = 24;  // the size that fits the room
  std::vector<std::string> lines_;
  RetainRef<Texture> texture_;  // made when the label is first drawn after a change
};

}  // namespace kelvara
