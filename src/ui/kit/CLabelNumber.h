#pragma once

#include <string>
#include <string_view>

#include "engine/FontLabel.h"

namespace kelvara {

/// A count in a painted font that rolls to its new value within 60 frames. A second label can show
/// the difference meanwhile.
class CLabelNumber : public FontLabel {
 public:
  CLabelNumber() { setAnchorPoint(1, 0.5f); }
  static CLabelNumber* create(std::string_view font) { return make<CLabelNumber>(font); }
  bool init(std::string_view font);

  /// Negative values are treated as 0. `setBase` also makes the value the base on which the colour
  /// depends. Returns the change. Setting the same value again doesn't update the colour.
  int setNumber(int value, bool immediate, bool setBase);
  /// Shows differences in a label of `parent`, 45 points to the right of `position`. An empty font
  /// means the number's own; `scale` has no effect.
  void useChangeEffect(Node* parent, Point position, float scale = 1.2f,
                       std::string_view font = {});
  /// Hides the difference and stops the roll where it is: the label may show a wrong number until
  /// the next `setNumber`.
  void clearEffect();

 protected:
  static constexpr int kTicks = 60;

  virtual void exec(float dt);
  virtual void updateColor() {}
  virtual void showChangeNumber(int change);
  void showChangeNumber(int change, Colour more, Colour less);

  int value_ = 0, base_ = 0;
  int ticks_ = 0;  // frames until the roll ends
  Point changePosition_;
  RetainRef<FontLabel> change_;

 private:
  void show(double number);

  double shown_ = 0, step_ = 0;
  std::string font_;
};

/// Hit points; the colour shows how much of the base is left.
class CLabelNumberHP : public CLabelNumber {
 public:
  static CLabelNumberHP* create(std::string_view font) { return make<CLabelNumberHP>(font); }

 protected:
  void updateColor() override;
  void showChangeNumber(int change) override;
};

/// Attack points; the colour shows whether they are above or below the base.
class CLabelNumberAttack : public CLabelNumber {
 public:
  static CLabelNumberAttack* create(std::string_view font) {
    return make<CLabelNumberAttack>(font);
  }

 protected:
  void exec(float dt) override;
  void updateColor() override;
  void showChangeNumber(int change) override;
};

}  // namespace kelvara
