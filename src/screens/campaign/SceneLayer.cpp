#include "screens/campaign/SceneLayer.h"

#include <utility>

#include "model/Player.h"
#include "model/StoryRules.h"
#include "screens/campaign/MapTopBar.h"
#include "screens/campaign/SceneDetailPopupLayer.h"
#include "screens/campaign/SceneScrollLayer.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Stages, Chapters, Top, Back, Rank };

constexpr int kButtonBand = touch::kMap - 1;  // touched before the map, which slides below them
constexpr auto kScreen =
    table(group(Stages, {0, 0}), group(Chapters, {0, 800}), group(Top, {0, 960}),
          backButton(Back).at({20, 730}).touch(kButtonBand),
          cornerButton(Rank, "TOP10").at({450, 730}).anchor({0, 0}).touch(kButtonBand));
constexpr int kLevelZ = 31, kRankingZ = 32;

}  // namespace

void SceneLayer::onEnter() {
  ScreenLayer::onEnter();
  stages_ = make<SceneScrollLayer>([this](const LevelInfo& level) {
    showLevel(level);
    if (!client().isTutorialFinished()) Overlays::onNextStepTutorial();
  });
  chapters_ = make<ChapterTitleScrollLayer>([this] { stages_->refresh(); });
  elements_.build(this, kScreen);
  elements_.put(Stages, stages_);
  elements_.put(Chapters, chapters_);
  elements_.put(Top, make<SceneTopLayer>());
  elements_.onClick(Back, [] { UICommon::enterLayer(LayerId::StoryMap, LayerId::Conquest); });
  elements_.onClick(Rank, [this] {
    if (!ranking_.get())
      ranking_.open(this, make<SceneLevelRankLayer>(SceneLevelRankLayer::Stars), kRankingZ);
    ranking_.get()->sendUpdate();
  });

  const DateTime now = DateTime::now();
  if (DateTime::isSameDay(std::exchange(client().story.sceneDay, now), now))
    refresh();
  else
    updateProcess(this, [this] { refresh(); });
}

void SceneLayer::onExit() {
  levelPopup_.close();
  ranking_.close();
  elements_.clear();
  ScreenLayer::onExit();
}

void SceneLayer::refresh() {
  StoryMapState& story = client().story;
  const int32_t current = client().battle.levelId;
  if (story.gotoLevel <= 0 && current < 0) story.needGoto = false;
  story.gotoLevel = levelToShow(role(), story, current);
  // A failed jump has cleared its target, so the second call shows the map without one.
  const bool hasJumped = checkNeedGoto();
  if (!hasJumped) checkNeedGoto();
}

bool SceneLayer::checkNeedGoto() {
  StoryMapState& story = client().story;
  if (story.gotoLevel < 0) {
    stages_->refresh();
    if (!std::exchange(story.needGoto, false)) levelPopup_.close();
    return false;
  }
  const LevelInfoManager& map = LevelInfoManager::instance();
  const LevelInfo* level = map.getLevelInfo(std::exchange(story.gotoLevel, -1));
  if (!level) return false;
  // For a level that no chapter lists, the map stays where it is.
  const int32_t chapter = map.getLevelBattleFieldId(level->id);
  if (chapter >= 0) client().battle.battleFieldId = chapter;
  client().battle.levelId = level->id;
  chapters_->refresh();
  stages_->refresh();
  if (std::exchange(story.needGoto, false))
    showLevel(*level);
  else
    levelPopup_.close();
  return true;
}

void SceneLayer::showLevel(const LevelInfo& level) {
  client().battle.levelId = level.id;
  levelPopup_.open(this, make<SceneDetailPopupLayer>(level), kLevelZ);
}

}  // namespace kelvara
