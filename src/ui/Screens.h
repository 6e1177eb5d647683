#pragma once

#include <cstdint>
#include <span>

#include "engine/Pool.h"
#include "ui/ScreenLayer.h"

namespace kelvara {

/// What the game scene puts around a screen, and what it may do with it.
enum ScreenFlags : uint8_t {
  kBottomFrame = 1,
  kTopFrame = 2,
  kSideFrame = 4,
  kStartBackground = 8,
  kAllFrames = kBottomFrame | kTopFrame | kSideFrame,
  kReleasable = 16,       // its object may go while it is not shown
  kEndsDeckEditing = 32,  // an open deck editor saves first
  kStays = 64,            // not released even when the game goes back to its start
};

struct ScreenRow {
  int id;
  /// Null for a screen that does not exist yet.
  ScreenLayer* (*create)();
  uint8_t flags;
};

/// What stands around many screens and shows the player's figures.
class FrameLayer : public ScreenLayer {
 public:
  virtual void updatePlayerInfo() {}
};

struct FrameRow {
  uint8_t flag;
  ScreenLayer* (*create)();  // null while it does not exist
};

/// For the tables: `screen<MailLayer>`.
template <class Screen>
ScreenLayer* screen() {
  return make<Screen>();
}

/// All screens of the game, in ascending order of their ids.
std::span<const ScreenRow> gameScreens();
/// In the order in which they are drawn.
std::span<const FrameRow> gameFrames();

}  // namespace kelvara
