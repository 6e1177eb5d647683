#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Canvas.h"
#include "engine/Picture.h"

namespace kelvara {

/// The pictures that were loaded from files, by path.
class TextureCache {
 public:
  static TextureCache& instance();

  /// Textures belong to the canvas that made them: a new canvas purges all caches. Without one
  /// they have a size and nothing else.
  void setCanvas(Canvas* canvas);
  /// For a canvas that is being destroyed.
  void forget(const Canvas& canvas) {
    if (canvas_ == &canvas) setCanvas(nullptr);
  }

  /// Null, with one log line the first time, when the file is missing or broken.
  RetainRef<Texture> load(std::string_view path);
  /// A texture that isn't cached.
  RetainRef<Texture> make(const Picture& picture);

  /// The picture of a file, or its size alone for a canvas without pixels. Nothing, with a log
  /// line, when the file is missing or broken.
  std::optional<Picture> read(std::string_view path) const;

  bool wantsPixels() const { return canvas_->wantsPixels(); }

  PixelFormat defaultFormat() const { return format_; }
  /// The format of textures that are loaded from now on.
  void setDefaultFormat(PixelFormat format) { format_ = format; }

  /// Drops what nobody holds and nobody has asked for in the last `seconds`.
  void dropUnused(int64_t seconds = 0);
  void purge() { entries_.clear(); }
  size_t size() const { return entries_.size(); }

 private:
  struct Entry {
    RetainRef<Texture> texture;
    int64_t lastUse = 0;
  };
  TextureCache();

  Canvas* canvas_;
  PixelFormat format_ = PixelFormat::Rgba8888;
  std::map<std::string, Entry, std::less<>> entries_;
};

/// Empties every cache of the engine: textures, sheet frames, animations, fonts, skeletons. Nodes
/// keep what they show.
void purgeCaches();

}  // namespace kelvara
