#include "engine/Frames.h"

#include <stdexcept>

#include "engine/Form.h"
#include "engine/Textures.h"

namespace kelvara {

Frames loadSheet(std::string_view file, std::string_view picture) {
  Frames frames;
  RetainRef<Texture> texture;
  const bool read = readForm(file, "sheet", [&](const FormLine& line) {
    if (line.word == "sheet") {
      texture = TextureCache::instance().load(
          picture.empty() ? besideFile(file, line.text("picture")) : std::string(picture));
    } else if (line.word == "frame") {
      const Rect area{line.number("x"), line.number("y"), line.number("width"),
                      line.number("height")};
      if (texture &&
          (area.x < 0 || area.y < 0 || area.width <= 0 || area.height <= 0 ||
           area.x + area.width > texture->width() || area.y + area.height > texture->height()))
        throw std::runtime_error("the frame lies outside the picture");
      if (texture) frames.emplace(line.name, makeRef<SpriteFrame>(texture, area));
    } else {
      throw std::runtime_error("a sheet can contain only frames");
    }
  });
  return read ? frames : Frames();
}

FrameCache& FrameCache::instance() {
  static FrameCache cache;
  return cache;
}

void FrameCache::addSheet(std::string_view file, std::string_view picture) {
  if (sheets_.contains(file)) return;
  std::vector<std::string>& names = sheets_[std::string(file)];
  for (auto& [name, frame] : loadSheet(file, picture)) {
    names.push_back(name);
    frames_.try_emplace(name, std::move(frame));
  }
}

SpriteFrame* FrameCache::frame(std::string_view name) const {
  const auto found = frames_.find(name);
  return found == frames_.end() ? nullptr : found->second.get();
}

void FrameCache::dropUnused() {
  std::erase_if(frames_, [](const auto& each) { return each.second->owners() == 1; });
  // A sheet that lost a frame is to be read again when it is next asked for.
  std::erase_if(sheets_, [this](const auto& sheet) {
    for (const std::string& name : sheet.second)
      if (!frames_.contains(name)) return true;
    return sheet.second.empty();
  });
}

void FrameCache::purge() {
  frames_.clear();
  sheets_.clear();
}

bool Animation::addPicture(std::string_view file) {
  const RetainRef<Texture> texture = TextureCache::instance().load(file);
  if (!texture) return false;
  frames.push_back(makeRef<SpriteFrame>(texture, texture->whole()));
  return true;
}

AnimationCache& AnimationCache::instance() {
  static AnimationCache cache;
  return cache;
}

void AnimationCache::add(std::string_view name, Animation* animation) {
  animations_.insert_or_assign(std::string(name), animation);
}

Animation* AnimationCache::animation(std::string_view name) const {
  const auto found = animations_.find(name);
  return found == animations_.end() ? nullptr : found->second.get();
}

}  // namespace kelvara
