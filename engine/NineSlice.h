#pragma once

#include <string_view>

#include "engine/Node.h"

namespace kelvara {

/// A picture whose corners keep their size while the rest stretches.
class NineSlice : public Node {
 public:
  NineSlice() { setAnchorPoint(0.5f, 0.5f); }
  /// `part` is the part of the picture to use, from its top left; by default all of it. `middle` is
  /// what stretches, within the part; by default its middle third. A missing file gives an empty
  /// slice, which can still be sized.
  static NineSlice* create(std::string_view file, const Rect& part = {}, const Rect& middle = {}) {
    return make<NineSlice>(file, part, middle);
  }
  bool init(std::string_view file, const Rect& part, const Rect& middle);

  /// The size to fill from now on; before, the slice has the size of its picture.
  void setPreferredSize(Size size) { setContentSize(size); }
  void setPreferredSize(float width, float height) { setContentSize(width, height); }

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  RetainRef<Texture> texture_;
  Rect part_, middle_;
};

}  // namespace kelvara
