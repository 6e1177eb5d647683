#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The draws that are on sale. It checks whether the player may buy one, and leaves the draw itself
/// to `BuyCardDetailLayer`.
class BuyCardLayer : public ReturnLayer {
 public:
  BuyCardLayer() : ReturnLayer(LayerId::BuyCard, LayerId::Main, "tlt_shangcheng") {}
  bool init() override;
  /// A `ShopStruct` replaces the offers and discounts that came with the login.
  void setParam(const ScreenParam& param) override;
  void onEnter() override;
  void onExit() override;

 private:
  void updateShop();
};

}  // namespace kelvara
