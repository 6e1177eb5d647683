#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

class ShopCommonLayer;

/// All six goods shops on one page, with a button to choose among them. Every visit begins with the
/// mystery shop.
class ShopLayer : public ReturnLayer {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void onSwitch();
  void switchShop(int32_t kind);

  ShopCommonLayer* shop_ = nullptr;  // the page, while on stage
  PopupSlot<Node> choice_;
};

}  // namespace kelvara
