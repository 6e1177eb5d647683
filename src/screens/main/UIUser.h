#pragma once

#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

/// The player's panel: their own figures, and the buttons to change head and name.
class UIUser : public ShieldedLayer {
 public:
  UIUser() : ShieldedLayer(touch::kQuantity) {}
  bool init();

 private:
  void showPlayerInfo();
  void showHeadIcon(int32_t cardId);
  /// Shows the energies and the clock as they are now.
  void exec(float dt);
  void changeHeadIcon(int32_t cardId);
};

}  // namespace kelvara
