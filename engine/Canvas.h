#pragma once

#include <cstdint>
#include <string_view>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace kelvara {

struct Picture;

/// Picture data that a canvas can draw. One picture pixel is one point.
class Texture : public Ref {
 public:
  int width() const { return width_; }
  int height() const { return height_; }
  Rect whole() const { return {0, 0, static_cast<float>(width_), static_cast<float>(height_)}; }

 protected:
  Texture(int width, int height) : width_(width), height_(height) {}

 private:
  int width_, height_;
};

/// How a texture keeps its pixels; 4 bits a channel take half the memory.
enum class PixelFormat : uint8_t { Rgba8888, Rgba4444 };

enum class Blend : uint8_t { Normal, Additive };

/// A corner of a triangle: place in the design area, place in the texture from 0 to 1 with v down,
/// and the colour that multiplies the texture's.
struct Vertex {
  Point at;
  float u = 0, v = 0;
  uint8_t r = 255, g = 255, b = 255, a = 255;
};

/// What nodes draw on.
class Canvas {
 public:
  virtual ~Canvas() = default;

  /// `file`, if any, holds the same picture, for a canvas that has to make its textures again.
  virtual RetainRef<Texture> makeTexture(const Picture& picture,
                                         PixelFormat format = PixelFormat::Rgba8888,
                                         std::string_view file = {}) = 0;
  /// False when `makeTexture` only needs the size of a picture, not its pixels.
  virtual bool wantsPixels() const { return true; }

  /// Four corners in the order lower left, lower right, upper right, upper left. Without a texture
  /// the quad has the plain colour of its corners.
  virtual void quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) = 0;

  /// Draws only inside `area` of the design area until the matching `unclip`; they nest.
  virtual void clip(const Rect& area) = 0;
  virtual void unclip() = 0;

  /// A frame is drawn between these two: `begin` clears the old picture, `present` shows the new.
  virtual void begin() {}
  virtual void present() {}
};

}  // namespace kelvara
