#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/Figure.h"

namespace kelvara {

/// The root of a scene file's nodes, which also plays their animations.
class SceneFile : public FigureNode {
 public:
  /// Plays an animation, by default the file's first. The nodes take `tween` seconds to reach its
  /// first pose.
  void play(std::string_view animation = {}, float tween = 0);

 private:
  friend class SceneLibrary;
};

/// Reads scene files. A node with a class name is created by the maker that is bound to it; the
/// file still sets its picture, place and animation.
class SceneLibrary {
 public:
  SceneLibrary& bind(std::string_view className, std::function<Node*()> maker);

  /// The first animation starts at once. A missing file gives, with one log line, a root without
  /// nodes, whose animation is complete at once.
  SceneFile* read(std::string_view file) const;

 private:
  Node* makeNode(const Figure::Part& part) const;

  std::map<std::string, std::function<Node*()>, std::less<>> makers_;
};

}  // namespace kelvara
