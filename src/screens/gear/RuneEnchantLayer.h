#pragma once

#include "screens/gear/GearScreen.h"

namespace kelvara {

/// Puts a rune on a card that has all its stars.
class RuneEnchantLayer : public GearScreen {
 public:
  RuneEnchantLayer();

 private:
  void putOn(const Card& card, const Gear& rune) override;
};

}  // namespace kelvara
