#pragma once

#include <string_view>

#include "engine/Frames.h"
#include "engine/Node.h"
#include "engine/Picture.h"

namespace kelvara {

/// Shows a picture or a part of one, in its own size until a content size is set.
class Sprite : public Node {
 public:
  Sprite() { setAnchorPoint(0.5f, 0.5f); }
  /// Shows nothing until it is given something.
  static Sprite* create() { return make<Sprite>(); }
  /// Null when the file is missing or broken: the caller knows what to show instead.
  static Sprite* create(std::string_view file) { return make<Sprite>(file); }
  /// Null without a frame.
  static Sprite* create(SpriteFrame* frame) { return make<Sprite>(frame); }
  static Sprite* create(Texture* texture) { return make<Sprite>(texture); }
  static Sprite* create(const Picture& pixels) { return make<Sprite>(pixels); }

  virtual bool init() { return true; }
  bool init(std::string_view file) { return setPicture(file); }
  bool init(SpriteFrame* frame);
  bool init(Texture* texture);
  bool init(const Picture& pixels);

  /// False, with the old picture kept, when the file is missing or broken.
  bool setPicture(std::string_view file);
  void setFrame(SpriteFrame* frame);
  /// Shows the whole texture. Null shows nothing and leaves the size.
  void setTexture(Texture* texture);
  Texture* texture() const { return texture_; }

  /// Shows only this part, in pixels from the picture's top left, and takes on its size. A width
  /// of 0 shows nothing.
  void setTextureRect(const Rect& part);
  const Rect& textureRect() const { return part_; }

  /// Mirrored within its box: place, size and children stay.
  void setFlipX(bool flips) { flipX_ = flips; }
  void setFlipY(bool flips) { flipY_ = flips; }
  bool flipX() const { return flipX_; }
  bool flipY() const { return flipY_; }
  void setBlend(Blend blend) { blend_ = blend; }
  Blend blend() const { return blend_; }

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  RetainRef<Texture> texture_;
  Rect part_;
  bool flipX_ = false, flipY_ = false;
  Blend blend_ = Blend::Normal;
};

}  // namespace kelvara
