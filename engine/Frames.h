#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Canvas.h"

namespace kelvara {

/// A part of a texture. The rectangle is measured from the picture's top left, in pixels.
struct SpriteFrame : Ref {
  SpriteFrame(RetainRef<Texture> texture, const Rect& area)
      : texture(std::move(texture)), area(area) {}
  RetainRef<Texture> texture;
  Rect area;
};

using Frames = std::map<std::string, RetainRef<SpriteFrame>, std::less<>>;

/// The frames of a sheet file, on the picture that it names or on `picture` when one is given.
/// Empty, with one log line, when either file is missing or broken.
Frames loadSheet(std::string_view file, std::string_view picture = {});

/// The frames of all loaded sheets, by name.
class FrameCache {
 public:
  static FrameCache& instance();

  /// Does nothing if the sheet is already loaded. Of two frames with the same name the first stays.
  void addSheet(std::string_view file, std::string_view picture = {});
  /// Null when no sheet has it.
  SpriteFrame* frame(std::string_view name) const;

  /// Drops the frames that nothing shows.
  void dropUnused();
  void purge();

 private:
  Frames frames_;
  std::map<std::string, std::vector<std::string>, std::less<>> sheets_;
};

/// Frames that are shown one after the other, each for `delay` seconds.
struct Animation : Ref {
  std::vector<RetainRef<SpriteFrame>> frames;
  float delay = 0;

  void add(SpriteFrame* frame) { frames.emplace_back(frame); }
  /// The whole picture as the next frame; false when it can't be loaded.
  bool addPicture(std::string_view file);
  float seconds() const { return delay * static_cast<float>(frames.size()); }
};

/// Animations that are worth keeping, by name.
class AnimationCache {
 public:
  static AnimationCache& instance();
  void add(std::string_view name, Animation* animation);
  Animation* animation(std::string_view name) const;
  void purge() { animations_.clear(); }

 private:
  std::map<std::string, RetainRef<Animation>, std::less<>> animations_;
};

}  // namespace kelvara
