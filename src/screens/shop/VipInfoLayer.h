#pragma once

#include "screens/shop/RechargeScreen.h"

namespace kelvara {

/// How far the next VIP level is, and what each level from the current one on grants.
class VipInfoLayer : public RechargeScreen {
 public:
  VipInfoLayer() : RechargeScreen(LayerId::VipInfo, LayerId::Pay, "tlt_vip") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void showStanding(int32_t level, int32_t top);
  void showGap(int64_t points, int32_t nextLevel);
  void showPages(int32_t first, int32_t top);
};

}  // namespace kelvara
