#include "ui/kit/CLabelNumber.h"

#include "engine/Action.h"
#include "ui/kit/Looks.h"

namespace kelvara {

namespace {

/// A frame that took more seconds than this is treated as two.
constexpr float kLongFrame = 0.033f;
constexpr Point kChangeOffset{45, 0};
constexpr Colour kLime{0, 255, 0}, kViolet{149, 5, 223};

}  // namespace

bool CLabelNumber::init(std::string_view font) {
  font_ = font;
  return FontLabel::init("0", font);
}

int CLabelNumber::setNumber(int value, bool immediate, bool setBase) {
  if (setBase) base_ = value;
  if (value == value_) {
    if (ticks_ == 0 && shown_ != value_) show(value_);  // a roll was stopped halfway
    return 0;
  }
  const int target = std::max(value, 0);
  const int change = target - value_;
  if (immediate) {
    clearEffect();
    show(target);
  } else {
    ticks_ = kTicks;
    step_ = (target - shown_) / kTicks;
    schedule(&CLabelNumber::exec);
    showChangeNumber(change);
  }
  value_ = target;
  updateColor();
  return change;
}

void CLabelNumber::useChangeEffect(Node* parent, Point position, float scale,
                                   std::string_view font) {
  changePosition_ = position;
  if (!font.empty()) font_ = font;
  if (!parent || (change_ && change_->parent() == parent)) return;
  change_ = FontLabel::create("", font_);
  change_->setPosition(position);
  change_->setScale(scale);
  parent->addChild(change_, 500);
}

void CLabelNumber::clearEffect() {
  ticks_ = 0;
  unschedule(&CLabelNumber::exec);
  if (change_) change_->setVisible(false);
}

void CLabelNumber::exec(float dt) {
  const int passed = std::min(dt > kLongFrame ? 2 : 1, ticks_);
  ticks_ -= passed;
  if (ticks_ > 0) return show(shown_ + passed * step_);
  clearEffect();
  show(value_);
}

void CLabelNumber::show(double number) {
  shown_ = number;
  setText(std::to_string(static_cast<int>(number)));
}

void CLabelNumber::showChangeNumber(int change) { showChangeNumber(change, kLime, kRed); }

void CLabelNumber::showChangeNumber(int change, Colour more, Colour less) {
  // Setting the first value isn't a change.
  if (value_ == 0 || !change_) return;
  change_->setText(std::to_string(change));
  change_->setColour(change > 0 ? more : less);
  change_->setPosition(changePosition_ + kChangeOffset);
  change_->setScale(1.2f);
  change_->setOpacity(255);
  change_->setVisible(true);
}

void CLabelNumberHP::updateColor() {
  if (base_ <= 0) return;
  setColour(value_ <= base_ / 4   ? kRed
            : value_ <= base_ / 2 ? kYellow
            : value_ <= base_     ? kWhite
                                  : kSky);
}

void CLabelNumberHP::showChangeNumber(int change) {
  CLabelNumber::showChangeNumber(change);
  if (value_ == 0 || !change_) return;
  change_->stopAllActions();
  change_->runAction(
      Spawn::create(Sequence::create(ScaleTo::create(0.1f, 1.5f), ScaleTo::create(0.1f, 1.2f),
                                     MoveBy::create(0.8f, {0, 50})),
                    Sequence::create(Delay::create(0.8f), FadeOut::create(0.2f))));
}

void CLabelNumberAttack::exec(float dt) {
  CLabelNumber::exec(dt);
  if (!change_ || ticks_ == 0) return;
  const float part = static_cast<float>(kTicks - ticks_) / kTicks;
  change_->setPosition(changePosition_ + kChangeOffset + Point{0, 50 * part * part});
}

void CLabelNumberAttack::updateColor() {
  if (base_ <= 0) return;
  setColour(value_ > base_ ? kSky : value_ < base_ ? kRed : kWhite);
}

void CLabelNumberAttack::showChangeNumber(int change) {
  CLabelNumber::showChangeNumber(change, kSky, kViolet);
}

}  // namespace kelvara
