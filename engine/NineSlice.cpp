#include "engine/NineSlice.h"

#include <array>

#include "engine/Paint.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

/// The borders of the three slices along one axis, from start to end.
using Lines = std::array<float, 4>;

/// The outer slices keep their size as long as there is room for both.
Lines placeLines(float length, float first, float last) {
  const float fit = first + last > length ? length / (first + last) : 1;
  return {0, first * fit, length - last * fit, length};
}

}  // namespace

bool NineSlice::init(std::string_view file, const Rect& part, const Rect& middle) {
  texture_ = TextureCache::instance().load(file);
  if (!texture_) return true;
  const Rect whole = texture_->whole();
  part_ = part.width > 0 && part.height > 0 ? part.intersection(whole) : whole;
  const Rect own{0, 0, part_.width, part_.height};
  middle_ = middle.width > 0 && middle.height > 0
                ? middle.intersection(own)
                : Rect{own.width / 3, own.height / 3, own.width / 3, own.height / 3};
  if (own.width < 3 || own.height < 3) middle_ = own;  // its slices would be less than a pixel
  setContentSize(part_.width, part_.height);
  return true;
}

void NineSlice::draw(Canvas& canvas, const Affine& toWorld) {
  if (!texture_) return;
  const Lines fromX{0, middle_.x, middle_.x + middle_.width, part_.width};
  const Lines fromY{0, middle_.y, middle_.y + middle_.height, part_.height};
  const Size size = contentSize();
  const Lines toX = placeLines(size.width, fromX[1], fromX[3] - fromX[2]);
  const Lines toY = placeLines(size.height, fromY[1], fromY[3] - fromY[2]);
  const Paint paint{displayedColour(), displayedOpacity()};
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column)
      drawPart(canvas, toWorld, texture_,
               {part_.x + fromX[column], part_.y + fromY[row], fromX[column + 1] - fromX[column],
                fromY[row + 1] - fromY[row]},
               {toX[column], size.height - toY[row + 1], toX[column + 1] - toX[column],
                toY[row + 1] - toY[row]},
               paint);
}

}  // namespace kelvara
