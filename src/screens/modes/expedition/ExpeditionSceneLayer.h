#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The map of the battlefield that `BattleLaunch::expeditionScene` names. Everything on it is
/// rebuilt for each visit, so that the deck is the stored one again.
class ExpeditionSceneLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
