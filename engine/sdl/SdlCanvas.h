#pragma once

#include <SDL.h>

#include <memory>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Picture.h"

namespace kelvara {

/// Draws through an SDL renderer, as many quads in one call as share their texture.
class SdlCanvas : public Canvas {
 public:
  /// The renderer lives until the canvas and the last of its textures are gone.
  explicit SdlCanvas(std::shared_ptr<SDL_Renderer> renderer);
  ~SdlCanvas() override;

  /// The part of the design area that fills the picture, and the picture's size in pixels.
  void setView(const Rect& visible, int width, int height);
  /// What has been drawn so far.
  Picture picture();

  RetainRef<Texture> makeTexture(int width, int height, std::span<const uint8_t> rgba,
                                 PixelFormat format) override;
  void quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) override;
  void clip(const Rect& area) override;
  void unclip() override;
  void begin() override;
  void present() override;

 private:
  void flush();
  void applyClip();
  Point toPixels(Point at) const { return {(at.x - left_) * scaleX_, (top_ - at.y) * scaleY_}; }

  std::shared_ptr<SDL_Renderer> renderer_;
  float scaleX_ = 1, scaleY_ = 1, left_ = 0, top_ = 0;
  int width_ = 0, height_ = 0;
  std::vector<Rect> clips_;
  bool clippedAway_ = false;

  std::shared_ptr<SDL_Texture> texture_;
  Blend blend_ = Blend::Normal;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;
};

}  // namespace kelvara
