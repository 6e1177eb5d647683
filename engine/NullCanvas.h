#pragma once

#include "engine/Canvas.h"
#include "engine/Picture.h"

namespace kelvara {

/// Knows the sizes of its textures and draws nothing: for tests that need no picture.
class NullCanvas : public Canvas {
 public:
  static NullCanvas& instance() {
    static NullCanvas canvas;
    return canvas;
  }

  RetainRef<Texture> makeTexture(const Picture& picture, PixelFormat, std::string_view) override {
    struct Sized : Texture {
      Sized(int width, int height) : Texture(width, height) {}
    };
    return makeRef<Sized>(picture.width, picture.height);
  }
  bool wantsPixels() const override { return false; }
  void quad(const Texture*, const Vertex (&)[4], Blend) override {}
  void clip(const Rect&) override {}
  void unclip() override {}
};

}  // namespace kelvara
