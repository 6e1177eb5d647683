#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The draws that are on sale. It checks what one asks of the player, and leaves the drawing to
/// `BuyCardDetailLayer`.
class BuyCardLayer : public ReturnLayer {
 public:
  BuyCardLayer() : ReturnLayer(LayerId::BuyCard, LayerId::Main, "tlt_shangcheng") {}
  bool init() override;
  /// A `ShopStruct` takes the place of the offers and discounts that came with the login.
  void setParam(const ScreenParam& param) override;
  void onEnter() override;
  void onExit() override;

 private:
  void updateShop();
};

}  // namespace kelvara
