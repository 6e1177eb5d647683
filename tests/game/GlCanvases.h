#pragma once

#include "engine/gles/GlesCanvas.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {

/// Both canvases on the same OpenGL ES driver, without a display. A texture made here exists for
/// both, so they can take turns at drawing the same scene.
class GlCanvases : public Canvas {
 public:
  static constexpr int kWidth = 640, kHeight = 960;
  enum Which { Sdl, Gles };

  GlCanvases();
  ~GlCanvases() override;

  /// Selects the canvas that draws from now on, and makes its context current.
  BatchCanvas& select(Which which);
  Picture picture() { return selected().picture(); }

  RetainRef<Texture> makeTexture(const Picture& picture, PixelFormat format,
                                 std::string_view file) override;
  void quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) override {
    if (texture) texture = static_cast<const Pair*>(texture)->of[selected_];
    selected().quad(texture, corners, blend);
  }
  void clip(const Rect& area) override { selected().clip(area); }
  void unclip() override { selected().unclip(); }
  void begin() override { selected().begin(); }
  void present() override { selected().present(); }

 private:
  struct Pair : Texture {
    Pair(int width, int height) : Texture(width, height) {}
    RetainRef<Texture> of[2];
  };
  BatchCanvas& selected() { return *canvases_[selected_]; }

  SDL_Window* windows_[2];
  SDL_GLContext contexts_[2];
  std::unique_ptr<BatchCanvas> canvases_[2];
  Which selected_ = Gles;
};

}  // namespace kelvara
