#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <span>

#include "engine/Pool.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// What the game scene puts around a screen, and what it may do with it.
enum ScreenFlags : uint8_t {
  kBottomFrame = 1,
  kTopFrame = 2,
  kSideFrame = 4,
  kStartBackground = 8,
  kAllFrames = kBottomFrame | kTopFrame | kSideFrame,
  kReleasable = 16,       // released when a battle begins
  kEndsDeckEditing = 32,  // an open deck editor saves first
  kStays = 64,            // kept until the game restarts
  kOwnBackground = 128,   // the common one is hidden while it is open
};

struct ScreenRow {
  int id;
  ScreenLayer* (*create)();
  uint8_t flags = kAllFrames | kReleasable;
};

/// Whether it is the main screen, or one of a few close to it. `Conquest` isn't among them.
constexpr bool isTopMenuMainBG(int id) {
  constexpr int kScreens[] = {LayerId::Main,           LayerId::BuyCard, LayerId::BuyCardDetail,
                              LayerId::EditPlayerDeck, LayerId::Mail,    LayerId::Menu,
                              LayerId::GuildOpen};
  return std::ranges::find(kScreens, id) != std::end(kScreens);
}

/// A background or bar that many screens share. Each frame overrides the functions that concern it.
class FrameLayer : public ScreenLayer {
 public:
  /// Updates the player's figures.
  virtual void updatePlayerInfo() {}
  /// Shows or hides the common background, which belongs to the bottom frame.
  virtual void showBG(bool /*shown*/) {}
  /// The same for the line of news that scrolls through that frame.
  virtual void showTicker(bool /*shown*/) {}
  // Only the start background has an animation.
  virtual void startAnimation() {}
  virtual void endAnimation() {}
  /// False from its entry until that animation starts.
  virtual bool animation1IsEnd() const { return true; }
};

struct FrameRow {
  uint8_t flag;
  FrameLayer* (*create)();
};

// For the tables: `screen<MailLayer>`.
template <class Screen>
ScreenLayer* screen() {
  return make<Screen>();
}
template <class Frame>
FrameLayer* screenFrame() {
  return make<Frame>();
}

/// All screens of the game, in ascending order of their ids.
std::span<const ScreenRow> gameScreens();
/// All frames, in the order in which they are drawn.
std::span<const FrameRow> gameFrames();

}  // namespace kelvara
