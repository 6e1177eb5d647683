#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/Figure.h"

namespace kelvara {

/// What a scene file holds: the root of its nodes and, in one, the timeline that moves them.
class SceneFile : public FigureNode {
 public:
  /// Plays an animation, without a name the file's first; the nodes take `tween` seconds to reach
  /// its first pose.
  void play(std::string_view animation = {}, float tween = 0);

 private:
  friend class SceneLibrary;
};

/// Reads scene files. Nodes with a class name are made by whoever bound that name, in time to be
/// children of the read; the file's picture, place and animation then apply to them.
class SceneLibrary {
 public:
  SceneLibrary& bind(std::string_view className, std::function<Node*()> maker);

  /// The first animation has started. A missing file gives, with one log line, a root without
  /// nodes, whose animation is complete at once.
  SceneFile* read(std::string_view file) const;

 private:
  Node* makeNode(const Figure::Part& part) const;

  std::map<std::string, std::function<Node*()>, std::less<>> makers_;
};

}  // namespace kelvara
