#pragma once

#include "engine/Sprite.h"

namespace kelvara {

/// A progress bar: it shows a part of a picture.
class ProgressTimer : public Node {
 public:
  ProgressTimer() { setAnchorPoint(0.5f, 0.5f); }
  /// Null without a sprite.
  static ProgressTimer* create(Sprite* sprite) { return make<ProgressTimer>(sprite); }
  bool init(Sprite* sprite);

  /// From 0 to 100; other values are clamped.
  void setPercentage(float percentage);
  float percentage() const { return percentage_; }
  /// Where the bar grows from, as a fraction of its size: (0, 0.5) is the left edge.
  void setMidpoint(Point midpoint) { midpoint_ = midpoint; }
  /// How far each axis follows the percentage: with (1, 0) the bar only grows sideways.
  void setChangeRate(Point rate) { changeRate_ = rate; }
  /// The part of the picture that is shown, from its lower left corner.
  Rect shownPart() const;

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  RetainRef<Sprite> sprite_;
  float percentage_ = 0;
  Point midpoint_{0.5f, 0.5f}, changeRate_{1, 1};
};

}  // namespace kelvara
