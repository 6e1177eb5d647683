#pragma once

#include <vector>

#include "ui/scene/Screens.h"

namespace kelvara {

/// The bottom frame: the common background, the ticker, and the buttons of the five main places.
class MainBGLayer : public FrameLayer {
 public:
  bool init();
  void onEnter() override;

  void updatePlayerInfo() override { updateBuzhenNum(); }
  void showBG(bool shown) override;
  void showTicker(bool shown) override;

 private:
  void onClick(size_t place);
  /// Lights the button of the place where the player is or is going.
  void showPlace(float dt);
  /// Shows the number of new deck slots that the player has not seen in an editor yet.
  void updateBuzhenNum();

  std::vector<GameButton*> buttons_;  // children
};

}  // namespace kelvara
