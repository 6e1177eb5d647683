#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// Settings, catalogues, help and the account: those entries that this edition of the game has.
class MenuLayer : public ReturnLayer {
 public:
  MenuLayer() : ReturnLayer(LayerId::Menu, LayerId::Main, "tlt_menu") {}
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
