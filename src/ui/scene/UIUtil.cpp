#include "ui/scene/UIUtil.h"

#include <algorithm>
#include <utility>

#include "engine/Director.h"

namespace kelvara {

bool UIUtil::_init = false;
bool UIUtil::_bWallVertical = false;
float UIUtil::_sceneScale = 1;

void UIUtil::lazyInit() {
  if (std::exchange(_init, true)) return;
  const Size frame = Director::instance().frameSize();
  const float x = frame.width / Director::kDesignSize.width;
  const float y = frame.height / Director::kDesignSize.height;
  _bWallVertical = x <= y;
  _sceneScale = std::min(x, y) / std::max(x, y);
}

}  // namespace kelvara
