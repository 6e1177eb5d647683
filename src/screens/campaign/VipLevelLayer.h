#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The stages for VIP players with the tries that are left. Who may fight is decided further on.
class VipLevelLayer : public ReturnLayer {
 public:
  VipLevelLayer() : ReturnLayer(LayerId::VipLevel, LayerId::Conquest, "tlt_viplevel") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
