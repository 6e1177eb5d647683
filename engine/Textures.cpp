#include "engine/Textures.h"

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Log.h"
#include "engine/Font.h"
#include "engine/FontLabel.h"
#include "engine/Frames.h"
#include "engine/NullCanvas.h"
#include "engine/Skeleton.h"

namespace kelvara {

TextureCache& TextureCache::instance() {
  static TextureCache cache;
  return cache;
}

TextureCache::TextureCache() : canvas_(&NullCanvas::instance()) {}

void TextureCache::setCanvas(Canvas* canvas) {
  Canvas* next = canvas ? canvas : &NullCanvas::instance();
  if (next != canvas_) purgeCaches();
  canvas_ = next;
}

RetainRef<Texture> TextureCache::load(std::string_view path) {
  if (path.empty()) return {};
  const int64_t now = Clock::instance().seconds();
  if (const auto found = entries_.find(path); found != entries_.end()) {
    found->second.lastUse = now;
    return found->second.texture;
  }
  Entry& entry = entries_[std::string(path)];
  entry.lastUse = now;
  if (const auto picture = read(path))
    entry.texture = canvas_->makeTexture(*picture, format_, path);
  return entry.texture;
}

std::optional<Picture> TextureCache::read(std::string_view path) const {
  const auto bytes = Files::instance().read(path);
  if (!bytes) {
    log("{}: no such picture", path);
    return {};
  }
  auto picture = wantsPixels() ? decodePicture(*bytes) : decodePictureSize(*bytes);
  if (!picture) log("{}: the picture is broken", path);
  return picture;
}

RetainRef<Texture> TextureCache::make(const Picture& picture) {
  return canvas_->makeTexture(picture, format_);
}

void TextureCache::dropUnused(int64_t seconds) {
  const int64_t now = Clock::instance().seconds();
  for (auto each = entries_.begin(); each != entries_.end();) {
    Entry& entry = each->second;
    const bool used = entry.texture && entry.texture->owners() > 1;
    if (used) entry.lastUse = now;
    each = !used && now - entry.lastUse >= seconds ? entries_.erase(each) : std::next(each);
  }
}

void purgeCaches() {
  AnimationCache::instance().purge();
  FrameCache::instance().purge();
  BitmapFont::purge();
  Armature::purge();
  Font::purge();
  TextureCache::instance().purge();
}

}  // namespace kelvara
