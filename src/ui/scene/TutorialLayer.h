#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/Layer.h"
#include "ui/scene/TutorialDialogNode.h"

namespace kelvara {

/// Walks a new player through a list of steps. A step ends with a tap anywhere, or lets through
/// only the touches on its target, whose click then calls `nextTutorialInfo`. When a target is
/// pressed again and again without effect, the layer closes.
class TutorialLayer : public Layer {
 public:
  bool init();

  // Both replace everything that was loaded with what the file has for the player's progress.
  void Load(std::string_view path);
  void LoadBattleTutorial(std::string_view path);

  /// Starts again with the first step. If steps wait for events of a battle, none is shown yet.
  void refresh();
  /// Plays the first steps that wait for the event, once. False when none do.
  bool checkBattleTutorial(int32_t event);
  /// After the last step the layer closes.
  void nextTutorialInfo();
  /// Hides the layer, drops its steps, and calls back once.
  void close();
  void setCallback(std::function<void()> ended) { ended_ = std::move(ended); }

  /// Null while the layer is hidden.
  const TutorialInfo* getCurrentTutorialInfo() const;

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

 private:
  void markTarget(const TutorialInfo& step);
  void pointAtTarget(const TutorialInfo& step);
  /// Until a step is `prepared`, only its darkened background or frame is shown.
  void showParts(const TutorialInfo& step, bool prepared);
  void startTutorialInfoStep();
  void endPrepare(float) { startTutorialInfoStep(); }
  void execDelay(float) {}
  /// Runs after a press, until it is clear whether that ended the step.
  void execPress(float);
  bool isReady() const;

  std::vector<TutorialInfo> steps_;
  int index_ = -1;
  int presses_ = 0;  // on the target of this step
  std::vector<TutorialBattleEvent> events_;
  std::function<void()> ended_;

  Elements elements_;
  NineSlice* frame_ = nullptr;
  TutorialDialogNode* box_ = nullptr;
};

}  // namespace kelvara
