#include "engine/Scene.h"

#include "engine/Director.h"

namespace kelvara {

Scene::Scene() {
  setContentSize(Director::kDesignSize);
  setAnchorPoint(0.5f, 0.5f);
  setIgnoresAnchor(true);
}

}  // namespace kelvara
