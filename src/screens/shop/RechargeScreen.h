#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The base of the two screens about recharges. They lie on a mask and take every touch, so that
/// the frames around them don't react.
class RechargeScreen : public ReturnLayer {
 public:
  RechargeScreen(int self, int back, const std::string& titleKey);
  bool onTouchBegan(const Touch&) override { return true; }
};

/// A title in the painted font of these screens.
constexpr Element vipTitle(const char* key, Point place, float scale) {
  return title(key, place).font("fonts/font3.fnt").scale(scale);
}

}  // namespace kelvara
