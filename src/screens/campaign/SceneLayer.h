#pragma once

#include "screens/campaign/SceneLevelRankLayer.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

class ChapterTitleScrollLayer;
class SceneScrollLayer;
struct LevelInfo;

/// The story map. Other screens choose where it opens through `ClientInfoManager::story`.
class SceneLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;

  /// Makes the jump that `StoryMapState` asks for; false without one, or for an unknown level.
  bool checkNeedGoto();

 private:
  void refresh();
  void showLevel(const LevelInfo& level);

  // Descendants, only valid while the screen is on stage
  SceneScrollLayer* stages_ = nullptr;
  ChapterTitleScrollLayer* chapters_ = nullptr;
  PopupSlot<Node> levelPopup_;
  PopupSlot<SceneLevelRankLayer> ranking_;
};

}  // namespace kelvara
