#pragma once

#include "config/LevelInfoManager.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A full screen for the level that `BattleLaunch` names: a header for each difficulty, and the
/// details of the open one below its header.
class DifficultyLayer : public ReturnLayer {
 public:
  DifficultyLayer() : ReturnLayer(LayerId::Difficulty, LayerId::StoryMap) {}
  void onEnter() override;
  void setAnimatePosition(float t) override;

 private:
  void enterLevelDifficulty();
  /// An index beyond the level's difficulties closes the details.
  void showReward(int index);
  void showDetails(const LevelDifficulty& difficulty);
  void onClickBattle();
  void onClickExplore();

  const LevelInfo* level_ = nullptr;  // null for an unknown id
  int open_ = 0;
  Elements panel_;
};

}  // namespace kelvara
