#include "engine/Sprite.h"

#include "engine/Paint.h"
#include "engine/Textures.h"

namespace kelvara {

bool Sprite::init(SpriteFrame* frame) {
  setFrame(frame);
  return frame != nullptr;
}

bool Sprite::init(Texture* texture) {
  setTexture(texture);
  return texture != nullptr;
}

bool Sprite::init(const Picture& pixels) {
  if (pixels.isWhole()) setTexture(TextureCache::instance().make(pixels));
  return pixels.isWhole();
}

bool Sprite::setPicture(std::string_view file) {
  const RetainRef<Texture> texture = TextureCache::instance().load(file);
  if (texture) setTexture(texture);
  return texture != nullptr;
}

void Sprite::setFrame(SpriteFrame* frame) {
  if (!frame) return setTexture(nullptr);
  texture_ = frame->texture;
  setTextureRect(frame->area);
}

void Sprite::setTexture(Texture* texture) {
  texture_ = texture;
  if (texture) setTextureRect(texture->whole());
}

void Sprite::setTextureRect(const Rect& part) {
  part_ = part;
  setContentSize(part.width, part.height);
}

void Sprite::draw(Canvas& canvas, const Affine& toWorld) {
  if (!texture_ || part_.width <= 0 || part_.height <= 0) return;
  drawPart(canvas, toWorld, texture_, part_, {0, 0, contentSize().width, contentSize().height},
           {displayedColour(), displayedOpacity(), blend_}, flipX_, flipY_);
}

}  // namespace kelvara
