#pragma once

#include "base/Xml.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// Writes a long text into a list, from the top down. Depths are measured from the content's top.
class Paragraphs {
 public:
  /// The size to show a text in, given the one in its file, which may be missing or 0.
  static constexpr float textSize(float size) { return size > 0 ? size : 22; }

  explicit Paragraphs(CellList* list);

  /// A heading on its banner, with its lower edge at `depth`. Returns its height, which is the same
  /// for long texts: they are shrunk.
  float heading(std::string_view text, float depth);
  /// The "Content" children of `parent`, one below the other. Returns the depth to continue at.
  float contents(const XmlElement& parent, float width, float depth);
  /// Any other row. The y of its place is its depth.
  Node* add(Element element, std::string_view text = {});
  /// Makes the content `depth` high and shows its top.
  void finish(float depth);

 private:
  CellList* list_;
  Node* sheet_;  // its origin is the top left corner of the content
};

}  // namespace kelvara
