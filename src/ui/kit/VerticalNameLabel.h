#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"

namespace kelvara {

/// A short text from top to bottom in a painted font.
class VerticalNameLabel : public Node {
 public:
  /// One character per line, or two. A block without ideographs is a single line.
  enum Style { Column = 0, Block = 1 };

  static VerticalNameLabel* create(int style, std::string_view text, std::string_view font) {
    return make<VerticalNameLabel>(style, text, font);
  }
  bool init(int style, std::string_view text, std::string_view font);

  const std::string& text() const override { return text_; }
  /// Whether it is a block without ideographs.
  bool isWord() const { return isWord_; }

 private:
  void write(std::string_view text, int charactersPerLine, std::string_view font, float top,
             float step, float scale);
  void writeWord(std::string_view font);

  std::string text_;
  bool isWord_ = false;
};

}  // namespace kelvara
