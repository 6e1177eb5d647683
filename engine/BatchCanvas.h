#pragma once

#include <span>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Picture.h"

namespace kelvara {

/// The base of all canvases that draw pixels. It draws successive quads with the same texture and
/// blend as one batch, and maps the design area to a picture of any size. Pixel positions are
/// measured from the upper left.
class BatchCanvas : public Canvas {
 public:
  ~BatchCanvas() override;

  /// The part of the design area that fills the picture, and the picture's size in pixels.
  void setView(const Rect& visible, int width, int height);
  /// What has been drawn so far.
  virtual Picture picture() = 0;

  void quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) final;
  void clip(const Rect& area) final;
  void unclip() final;
  /// Ends all clips; subclasses then clear the picture.
  void begin() override;
  void present() override;

 protected:
  struct PixelRect {
    int x, y, width, height;
  };

  /// Each quad has four corners, in pixels, and two triangles, as indices of corners.
  virtual void drawBatch(const Texture* texture, Blend blend, std::span<const Vertex> corners,
                         std::span<const uint16_t> triangles) = 0;
  /// Draws only inside `area` from now on, which is never empty.
  virtual void clipPixels(const PixelRect& area) = 0;

  /// Draws the quads that are still waiting.
  void flush();
  int width() const { return width_; }
  int height() const { return height_; }

  /// 16-bit pixels from the upper four bits of each byte, with red in the highest bits.
  static std::vector<uint16_t> packed4444(std::span<const uint8_t> rgba);

 private:
  void applyClip();
  Point toPixels(Point at) const { return {(at.x - left_) * scaleX_, (top_ - at.y) * scaleY_}; }

  float scaleX_ = 1, scaleY_ = 1, left_ = 0, top_ = 0;
  int width_ = 0, height_ = 0;
  std::vector<Rect> clips_;
  bool clippedAway_ = false;

  RetainRef<Texture> texture_;
  Blend blend_ = Blend::Normal;
  std::vector<Vertex> corners_;
  std::vector<uint16_t> triangles_;
};

}  // namespace kelvara
