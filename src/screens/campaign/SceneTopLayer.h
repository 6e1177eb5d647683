#pragma once

#include "ui/kit/Elements.h"

namespace kelvara {

/// The player's level, experience and AP above the story map. It hangs from its position.
class SceneTopLayer : public Node {
 public:
  bool init();
  void onEnter() override;

 private:
  void refresh(float dt = 0);

  Elements elements_;
};

}  // namespace kelvara
