#include "engine/SceneFile.h"

#include "engine/Sprite.h"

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

Node* SceneLibrary::makeNode(const Figure::Part& part) const {
  const auto maker = makers_.find(part.className);
  Node* node = maker == makers_.end() ? nullptr : maker->second();
  if (part.picture.empty()) return node ? node : Node::create();
  if (!node) node = Sprite::create();
  if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->setPicture(part.picture);
  return node;
}

SceneFile* SceneLibrary::read(std::string_view file) const {
  const auto figures = loadFigures(file, "scene");
  auto* scene = make<SceneFile>();
  scene->build(figures.empty() ? nullptr : figures.front().get(),
               [this](const Figure::Part& part) { return makeNode(part); });
  scene->play();
  return scene;
}

}  // namespace kelvara
