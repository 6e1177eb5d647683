#include "screens/shop/RechargeScreen.h"

#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

constexpr int kBand = -601;

constexpr auto kGround =
    table(picture(kMaskFile, kCentre)
              .z(-1)
              .holding(picture("UI/Common/img_cmnBg.png", {0, 135}).anchor({0, 0})),
          sideFrames(848));

}  // namespace

RechargeScreen::RechargeScreen(int self, int back, const std::string& titleKey)
    : ReturnLayer(self, back, titleKey, kBand) {
  setTouchPriority(kBand + 1);
  setTouchEnabled(true);
  elements_.setBand(kBand);
  elements_.build(this, kGround);
}

}  // namespace kelvara
