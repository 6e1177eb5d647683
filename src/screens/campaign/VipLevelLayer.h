#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The VIP stages, with the tries that are left. Each stage's own screen checks who may fight.
class VipLevelLayer : public ReturnLayer {
 public:
  VipLevelLayer() : ReturnLayer(LayerId::VipLevel, LayerId::Conquest, "tlt_viplevel") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;
};

}  // namespace kelvara
