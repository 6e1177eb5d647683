#include "engine/SceneFile.h"

namespace kelvara {

void SceneFile::play(std::string_view animation, float tween) {
  const Figure::Motion* motion = nullptr;
  if (figure() && !figure()->motions.empty())
    motion = animation.empty() ? &figure()->motions.front() : figure()->motion(animation);
  FigureNode::play({std::string(motion ? motion->name : animation), motion, tween,
                    motion ? motion->seconds : 0, motion ? motion->loops : 1});
}

SceneLibrary& SceneLibrary::bind(std::string_view className, std::function<Node*()> maker) {
  makers_.insert_or_assign(std::string(className), std::move(maker));
  return *this;
}

SceneFile* SceneLibrary::read(std::string_view file) const {
  const auto figures = loadFigures(file, "scene");
  auto* scene = make<SceneFile>();
  scene->build(figures.empty() ? nullptr : figures.front().get(),
               [this](const Figure::Part& part) -> Node* {
                 const auto maker = makers_.find(part.className);
                 return maker == makers_.end() ? nullptr : maker->second();
               });
  scene->play();
  return scene;
}

}  // namespace kelvara
