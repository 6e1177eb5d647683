#pragma once

#include "engine/Node.h"

namespace kelvara {

/// The red dot on a button that has something waiting behind it.
struct Badge {
  enum Mark {
    Plain,
    Number,
    Digit,  // "N" from 10 on
    LimitedOffer,
  };
  static constexpr const char* kFont = "fonts/number.fnt";
  static constexpr float kTextScale = 0.4f;

  Point place;  // of its lower left corner in the button
  Mark mark = Plain;
  float scale = 1;
  const char* manyFont = kFont;  // of the "N"
  float manyScale = kTextScale;

  /// Replaces the button's badge, or only removes it if `count` is below 1. `button` may be null.
  void show(Node* button, int count) const;
};

}  // namespace kelvara
