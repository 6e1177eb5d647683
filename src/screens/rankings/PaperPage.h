#pragma once

#include <cstdint>

#include "ui/kit/ReturnLayer.h"

// What rankings, reward tables and battle records have in common: a list of paper rows.

namespace kelvara {

constexpr Element paperList(int id, float bottom = 180, float height = 550) {
  return list(id, {18, bottom}, {604, height}, {.cell = {604, 139}}).noBounce();
}

constexpr Element kPaperRow =
    picture("UI/ActivityMenu/img_paper604X134.png", {0, 3}).anchor({0, 0});

/// Where such a list is shown.
struct PaperPlace {
  /// Without a layer id it is a page, and BACK leads only to its host.
  int self = LayerId::None, back = LayerId::None;
  // What it does to the common background on entry, and on exit.
  bool hidesBackground = false, restoresBackground = false;
};

/// A screen, or a page within one, with a title and BACK.
class PaperPage : public ReturnLayer {
 public:
  explicit PaperPage(const PaperPlace& place)
      : ReturnLayer(place.self, place.back), place_(place) {}
  void onEnter() override;
  void onExit() override;
  void onReturn() override;

 protected:
  bool isPage() const { return place_.self == LayerId::None; }

 private:
  PaperPlace place_;
};

/// Shows or hides the common background of the running game scene.
void showCommonBackground(bool shown);
/// Tells the player that the event is over, and then leaves the hub for the main screen.
void leaveClosedEvent();

}  // namespace kelvara
