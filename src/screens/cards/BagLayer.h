#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The player's items. The pills that bring back AP and PP are used here.
class BagLayer : public ReturnLayer {
 public:
  BagLayer() : ReturnLayer(LayerId::Bag, LayerId::Main, "tlt_bag") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void updateItems(CellList::Place place);
  void onBtnUse(int pill, int32_t held);
  template <class Message>
  void use(int32_t count);

  PopupSlot<Node> quantity_;
};

}  // namespace kelvara
