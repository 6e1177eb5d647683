#pragma once

#include <SDL.h>

#include <memory>

#include "engine/BatchCanvas.h"

namespace kelvara {

/// Draws through an SDL renderer.
class SdlCanvas : public BatchCanvas {
 public:
  /// The renderer lives until the canvas and the last of its textures are gone.
  explicit SdlCanvas(std::shared_ptr<SDL_Renderer> renderer);

  Picture picture() override;
  RetainRef<Texture> makeTexture(const Picture& picture, PixelFormat format,
                                 std::string_view file) override;
  void begin() override;
  void present() override;

 private:
  void drawBatch(const Texture* texture, Blend blend, std::span<const Vertex> corners,
                 std::span<const uint16_t> triangles) override;
  void clipPixels(const PixelRect& area) override;

  std::shared_ptr<SDL_Renderer> renderer_;
};

}  // namespace kelvara
