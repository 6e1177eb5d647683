#include "engine/ProgressTimer.h"

#include <algorithm>
#include <cmath>

#include "engine/Paint.h"

namespace kelvara {

bool ProgressTimer::init(Sprite* sprite) {
  if (!sprite) return false;
  sprite_ = sprite;
  setContentSize(sprite->contentSize());
  return true;
}

void ProgressTimer::setPercentage(float percentage) {
  percentage_ = std::isnan(percentage) ? 0 : std::clamp(percentage, 0.0f, 100.0f);
}

Rect ProgressTimer::shownPart() const {
  struct Span {
    float start, length;
  };
  // Around the midpoint, pushed back inside where it would leave the picture.
  const auto span = [this](float midpoint, float rate, float size) {
    const float part = 1 - rate + rate * percentage_ / 100;
    return Span{std::clamp(midpoint - part / 2, 0.0f, 1 - part) * size, part * size};
  };
  const Span x = span(midpoint_.x, changeRate_.x, contentSize().width);
  const Span y = span(midpoint_.y, changeRate_.y, contentSize().height);
  return {x.start, y.start, x.length, y.length};
}

void ProgressTimer::draw(Canvas& canvas, const Affine& toWorld) {
  const Rect shown = shownPart();
  if (!sprite_->texture() || shown.width <= 0 || shown.height <= 0) return;
  const Rect whole = sprite_->textureRect();
  const Size size = contentSize();
  // On the picture, positions are measured from the top left or, if it is flipped, from the
  // opposite side.
  const float left = sprite_->flipX() ? size.width - shown.x - shown.width : shown.x;
  const float top = sprite_->flipY() ? shown.y : size.height - shown.y - shown.height;
  const Rect part{whole.x + left, whole.y + top, shown.width, shown.height};
  drawPart(canvas, toWorld, sprite_->texture(), part, shown,
           {displayedColour(), displayedOpacity(), sprite_->blend()}, sprite_->flipX(),
           sprite_->flipY());
}

}  // namespace kelvara
