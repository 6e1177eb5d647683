#pragma once

#include "config/LevelInfoManager.h"
#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

/// One difficulty of a level, with the condition and the rewards of a victory. Difficulties beyond
/// the next one to play are locked.
class SceneDifficultyButton : public GameButton {
 public:
  /// Null for a difficulty that the level lacks.
  static SceneDifficultyButton* create(int index, const LevelInfo& level, int cleared) {
    return make<SceneDifficultyButton>(index, level, cleared);
  }
  bool init(int index, const LevelInfo& level, int cleared);
};

/// One level of the story, to be fought, explored, reset or watched.
class SceneDetailPopupLayer : public ShieldedLayer {
 public:
  SceneDetailPopupLayer() : ShieldedLayer(touch::kStage) {}
  bool init(const LevelInfo& level);

 private:
  void refresh();
  void showRewards();
  void showDifficulties();
  void showExplore();
  void updateExplore(float dt);
  void showDeckButton();

  void onFight(int index);
  void onExplore();
  void offerReset();
  void reset();
  /// Fetches today's chances, since the known ones may be yesterday's.
  void renew();

  const LevelInfo* level_ = nullptr;
  PopupSlot<Node> deckButton_;  // a direct child: it opens its editor on its parent
};

}  // namespace kelvara
