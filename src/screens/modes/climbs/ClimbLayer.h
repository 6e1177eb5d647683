#pragma once

#include "screens/modes/climbs/ClimbViews.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Send.h"

namespace kelvara {

/// How the main screen of a climb looks.
struct ClimbLook {
  int layer;
  const char *title, *background, *wall;
  std::optional<FloorSlot> (*slot)(const Role& role, int32_t floor);
  float progressX = 120, rankX = 270;
};

/// The floors of a climb, two to a row and zigzagging upwards, below its progress and its buttons.
class ClimbLayer : public ReturnLayer {
 public:
  explicit ClimbLayer(const ClimbLook& look)
      : ReturnLayer(look.layer, LayerId::Conquest, look.title), look_(look) {}
  bool init() override;

 protected:
  enum Id { Floors, Progress, Reset, Rank, kFirstOwnId };

  /// How much of the climb is shown, and where the player stands in it.
  struct Extent {
    int rows;
    int32_t floorsHigh;  // how far up the player can scroll
    int32_t floor;
  };

  /// Redraws the floors and scrolls from the floor shown last time to `extent.floor`.
  void showFloors(const Extent& extent);

  virtual void onBattleClick() = 0;
  virtual void onResetClick() = 0;
  virtual void onRankClick() = 0;

  /// One of the small buttons beside the progress.
  static Element barButton(int id, const char* key, float x);

 private:
  void showRow(Elements& row, int index);

  ClimbLook look_;
  std::optional<int32_t> shownFloor_;  // none before the first visit
};

/// A climb whose run the server keeps: smash and rog. It is fetched on every entry.
class RunLayer : public ClimbLayer {
 public:
  RunLayer(const ClimbLook& look, const char* helpPage, int rankLayer)
      : ClimbLayer(look), helpPage_(helpPage), rankLayer_(rankLayer) {}
  bool init() override;
  void onEnter() override;

 protected:
  enum Id { Refresh = ClimbLayer::kFirstOwnId, Rules, kFirstOwnId };

  struct Run {
    int32_t floor, progress;
    int32_t resetsLeft, refreshesLeft;
    bool isOver;
    int32_t refreshPrice;  // in money
  };

  void layout();

  virtual Run run() const = 0;
  virtual void fetchRun() = 0;
  /// Called when the run is not over and the player has the money.
  virtual void offerRefresh() = 0;
  /// For the refusal of a reset: the run shown may be last week's, so the new one is fetched.
  ReplyHandler onNothingToReset();

 private:
  void onRefreshClick();
  void onRankClick() override;

  const char* helpPage_;
  int rankLayer_;
};

}  // namespace kelvara
