#pragma once

#include <functional>

#include "config/LevelInfoManager.h"
#include "ui/kit/Elements.h"

// The two parts of the story map that scroll. Both show the chapter that `BattleLaunch` names.

namespace kelvara {

/// One level on the map, with its stars. Its position is the middle of its lower edge.
class SceneMapIcon : public Node {
 public:
  using Callback = std::function<void(const LevelInfo&)>;

  /// Null for a level without difficulties.
  static SceneMapIcon* create(const LevelInfo& level, Callback chosen) {
    return make<SceneMapIcon>(level, std::move(chosen));
  }
  bool init(const LevelInfo& level, Callback chosen);
};

/// The picture of a chapter with the levels that the player can reach.
class SceneScrollLayer : public CellList {
 public:
  bool init(SceneMapIcon::Callback chosen);

  void refresh();

 private:
  SceneMapIcon::Callback chosen_;
};

/// The titles of all chapters.
class ChapterTitleScrollLayer : public Node {
 public:
  /// `turned` is called when the player has made another chapter the current one.
  bool init(std::function<void()> turned);

  /// Also scrolls to the current chapter.
  void refresh();

  bool onTouchBegan(const Touch& touch) override { return isHit(touch.location); }

 private:
  void showTitle(Elements& cell, const BattleFieldInfo& chapter);

  std::function<void()> turned_;
  Elements elements_{touch::kReturn};
};

}  // namespace kelvara
