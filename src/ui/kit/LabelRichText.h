#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Node.h"

namespace kelvara {

/// A text in a box of fixed width whose marked sections have looks and links of their own:
///
///   You found {qx color='249191000'}20 gold{/qx}, see {qx link='1'}https://example.org{/qx}.
///
/// A section may name its font, size, colour (as RRRGGGBBB), and one of link, card and inscription.
/// A section with "link" opens its own text as a web address; the other two report their value.
/// Links take touches at the priority of the label. The text starts at the top left of the box
/// unless it is centred. Lines break at line feeds, and where they are full, as `mayEndLine`
/// allows; a word that is longer than a line breaks anywhere.
class LabelRichText : public Node {
 public:
  using Callback = std::function<void(const std::string& link)>;

  static LabelRichText* create(std::string_view text, std::string_view font, float size, Size box,
                               float lineSpacing = 1) {
    return make<LabelRichText>(text, font, size, box, lineSpacing);
  }
  bool init(std::string_view text, std::string_view font, float size, Size box, float lineSpacing);

  /// Called with the value of a card or inscription section that was touched.
  void setCallback(Callback callback) { callback_ = std::move(callback); }
  void execCallBack(const std::string& link) const;

  void setText(std::string_view text);
  /// Text that is taller than this is shrunk to fit, also after `setText`; 0 is no limit.
  void setRoom(float height);
  // The text lies in the middle of its box from now on.
  void setAlignmentCenter();
  void setVerticalAlignmentCenter();

  /// The text with its markup.
  const std::string& text() const override { return text_; }

 private:
  void layOut();
  void breakLines(float size);
  void align();

  Callback callback_;
  std::string text_, font_;
  float fontSize_ = 0, lineSpacing_ = 0;
  Size box_;
  float room_ = 0;
  bool centred_ = false, centredVertically_ = false;
  Point shift_;  // by which the pieces were moved to centre them
};

/// Makes a text from other players safe for a rich text: it can't open or close a section.
std::string withoutMarkup(std::string text);

}  // namespace kelvara
