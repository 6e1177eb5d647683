#pragma once

#include <vector>

#include "model/BattleReplay.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

struct LevelInfo;

/// The recorded victories over a level, each with a button to watch it.
class ReplayList : public Node {
 public:
  struct Style {
    Size view;
    float pitch;
    Point rowPlace;  // in its cell
    int band;
    int32_t origin;  // the `ReplayOrigin` of what is watched from here
  };
  bool init(const Style& style);

  /// `level` belongs to the current type of battle. See `MessageGetStoryBattleReplay` for `kind`.
  void load(int32_t level, int32_t kind);
  void clear();

  bool isLoaded() const { return isLoaded_; }

 private:
  void showRow(Elements& row, const BattleReplay& replay, int index, int32_t kind);
  void watch(int index);

  Style style_{};
  Elements elements_;
  std::vector<BattleReplay> replays_;
  bool isLoaded_ = false;
};

/// The replays of a level in one difficulty, above the level's popup. It opens with the difficulty
/// to play next.
class SceneReplayLayer : public ShieldedLayer {
 public:
  SceneReplayLayer() : ShieldedLayer(touch::kPopup) {}
  bool init(const LevelInfo& level);

 private:
  void chooseFilter();
  void setFilter(int filter);

  ReplayList* list_ = nullptr;  // a descendant
  int32_t level_ = 0;
  int filter_ = -1, choices_ = 1;
};

/// The replays of `ReplayLaunch::replayLevelId`, a floor of the tower.
class ReplayLayer : public ReturnLayer {
 public:
  ReplayLayer() : ReturnLayer(LayerId::Replay, LayerId::None, "tlt_replay") {}
  bool init() override;
  void onEnter() override;

  static constexpr int64_t kNewList = 1;
  /// Any parameter requests a new list; the return from a replay has none.
  void setParam(const ScreenParam& param) override { needsRefresh_ = param != ScreenParam{}; }

 private:
  ReplayList* list_ = nullptr;  // a descendant
  bool needsRefresh_ = true;
};

}  // namespace kelvara
