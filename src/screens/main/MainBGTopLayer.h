#pragma once

#include <array>
#include <optional>

#include "ui/scene/Screens.h"

namespace kelvara {

/// The top frame: the player's head, name and level, their energies and their money. A changed
/// energy counts up or down to its new value.
class MainBGTopLayer : public FrameLayer {
 public:
  bool init();
  void onEnter() override;

  void updatePlayerInfo() override;

 private:
  void showHead(int32_t cardId);
  void exec(float dt);
  /// Moves the shown value of an energy one point towards the real one.
  void updateBar(size_t energy);

  std::array<int32_t, 2> shown_{-1, -1};  // AP and PP; below 0 before they are first shown
  std::optional<int32_t> head_;           // the card, once it is shown
};

/// The ornaments down both edges.
class MainBGRLLayer : public FrameLayer {
 public:
  bool init();
};

}  // namespace kelvara
