#include "engine/Skeleton.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Sprite.h"

namespace kelvara {

namespace {

using Library = std::map<std::string, std::vector<RetainRef<Figure>>, std::less<>>;

/// The armatures that were read, by the path of their file.
Library& files() {
  static Library all;
  return all;
}

/// A bone fades with its parent, and so the whole skeleton with its node.
auto bonesOf(const Figure* figure) {
  return [figure](const Figure::Part& part) {
    const auto frame = figure->frames.find(part.picture);
    Node* bone = frame == figure->frames.end() ? Node::create() : Sprite::create(frame->second);
    bone->setCascadeOpacity(true);
    return bone;
  };
}

}  // namespace

RetainRef<Figure> Skeleton::load(std::string_view skeleton, std::string_view sheet, float scale) {
  const auto figures = loadFigures(skeleton, "skeleton", scale);
  if (figures.empty()) return makeRef<Figure>();
  figures.front()->frames = loadSheet(sheet);
  return figures.front();
}

bool Skeleton::init(Figure* figure) {
  setCascadeOpacity(true);
  build(figure, bonesOf(figure));
  return true;
}

void Skeleton::setAnimation(size_t track, std::string_view name, bool loop) {
  const Figure::Motion* motion = figure() ? figure()->motion(name) : nullptr;
  play({std::string(name), motion, 0, motion ? motion->seconds : 0, loop ? 0 : 1}, track);
}

bool Armature::init(std::string_view skeleton, std::string_view sheet, std::string_view name) {
  setCascadeOpacity(true);
  auto found = files().find(skeleton);
  if (found == files().end()) {
    auto figures = loadFigures(skeleton, "skeleton");
    const Frames frames = figures.empty() ? Frames() : loadSheet(sheet);
    for (const auto& figure : figures) figure->frames = frames;
    found = files().emplace(skeleton, std::move(figures)).first;
  }
  const auto& figures = found->second;
  const auto figure = std::ranges::find(figures, name, &Figure::name);
  if (figure != figures.end())
    build(*figure, bonesOf(*figure));
  else if (!figures.empty())
    log("{}: no armature {}", skeleton, name);
  return true;
}

void Armature::play(std::string_view animation, float fadeIn, float seconds, int loops) {
  const Figure::Motion* motion = figure() ? figure()->motion(animation) : nullptr;
  static const Figure::Motion kNone;
  const Figure::Motion& own = motion ? *motion : kNone;
  FigureNode::play({std::string(animation), motion, fadeIn < 0 ? own.fade : fadeIn,
                    seconds < 0 ? own.seconds : seconds, loops < 0 ? own.loops : loops});
}

void Armature::purge() { files().clear(); }

}  // namespace kelvara
