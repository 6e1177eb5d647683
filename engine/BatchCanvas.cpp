#include "engine/BatchCanvas.h"

#include <cmath>

#include "engine/Textures.h"

namespace kelvara {

namespace {

/// Upright quads are moved to whole pixels, so that letters stay sharp and neighbours have no gap.
/// It adds slightly more than a half, so that edges half-way between pixels all go the same way.
float snap(float pixel) { return std::floor(pixel + 0.501f); }

/// Each quad is split from the lower right to the upper left: SDL's software renderer copies such
/// rectangles pixel by pixel, while those that are split the other way lose a row and a column.
constexpr int kCorners[] = {0, 1, 3, 1, 2, 3};
constexpr size_t kMostCorners = 0x10000;  // the most that 16-bit indices allow

}  // namespace

BatchCanvas::~BatchCanvas() { TextureCache::instance().forget(*this); }

void BatchCanvas::setView(const Rect& visible, int width, int height) {
  width_ = width;
  height_ = height;
  scaleX_ = width / visible.width;
  scaleY_ = height / visible.height;
  left_ = visible.x;
  top_ = visible.y + visible.height;
}

std::vector<uint16_t> BatchCanvas::packed4444(std::span<const uint8_t> rgba) {
  std::vector<uint16_t> pixels(rgba.size() / 4);
  for (size_t i = 0; i < pixels.size(); ++i) {
    const uint8_t* from = &rgba[i * 4];
    pixels[i] = (from[0] >> 4) << 12 | (from[1] >> 4) << 8 | (from[2] >> 4) << 4 | from[3] >> 4;
  }
  return pixels;
}

void BatchCanvas::quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) {
  if (clippedAway_) return;
  if (texture != texture_ || blend != blend_ || corners_.size() == kMostCorners) {
    flush();
    texture_ = const_cast<Texture*>(texture);  // only to own it until it is drawn
    blend_ = blend;
  }
  const bool upright = corners[0].at.y == corners[1].at.y && corners[0].at.x == corners[3].at.x;
  for (const Vertex& c : corners) {
    const Point at = toPixels(c.at);
    corners_.push_back(c);
    corners_.back().at = upright ? Point{snap(at.x), snap(at.y)} : at;
  }
}

void BatchCanvas::flush() {
  if (corners_.empty()) return;
  const size_t quads = corners_.size() / 4;
  for (size_t quad = triangles_.size() / 6; quad < quads; ++quad)
    for (int corner : kCorners) triangles_.push_back(static_cast<uint16_t>(quad * 4 + corner));
  drawBatch(texture_, blend_, corners_, {triangles_.data(), quads * 6});
  corners_.clear();
}

void BatchCanvas::clip(const Rect& area) {
  clips_.push_back(clips_.empty() ? area : clips_.back().intersection(area));
  applyClip();
}

void BatchCanvas::unclip() {
  if (!clips_.empty()) clips_.pop_back();
  applyClip();
}

void BatchCanvas::applyClip() {
  flush();
  PixelRect rect{0, 0, width_, height_};
  if (!clips_.empty()) {
    const Rect& area = clips_.back();
    const auto pixel = [](float value) { return static_cast<int>(std::lround(value)); };
    rect.x = pixel((area.x - left_) * scaleX_);
    rect.y = pixel((top_ - area.y - area.height) * scaleY_);
    rect.width = pixel((area.x + area.width - left_) * scaleX_) - rect.x;
    rect.height = pixel((top_ - area.y) * scaleY_) - rect.y;
  }
  clippedAway_ = rect.width <= 0 || rect.height <= 0;
  if (!clippedAway_) clipPixels(rect);
}

void BatchCanvas::begin() {
  clips_.clear();
  applyClip();
}

void BatchCanvas::present() {
  flush();
  texture_ = nullptr;
}

}  // namespace kelvara
