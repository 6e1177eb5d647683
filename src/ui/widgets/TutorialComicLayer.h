#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The screen for an opening comic. The game's music begins when it is left.
class TutorialComicLayer : public ScreenLayer {
 public:
  void endAnimation();
  void onExit() override;
};

/// Names the zones of the battle board.
class TutorialBattleFieldIntro : public Node {
 public:
  static TutorialBattleFieldIntro* create() { return make<TutorialBattleFieldIntro>(); }
  bool init();
};

}  // namespace kelvara
