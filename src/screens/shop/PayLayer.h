#pragma once

#include "screens/shop/RechargeScreen.h"

namespace kelvara {

struct RewardInfo;

/// What the store sells, below the next reward for recharges.
class PayLayer : public RechargeScreen {
 public:
  PayLayer() : RechargeScreen(LayerId::Pay, LayerId::BuyCard, "tlt_rcg") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void updatePay(CellList::Place place);
  Node* createBanner(const RewardInfo& tier, bool isFirst);
};

}  // namespace kelvara
