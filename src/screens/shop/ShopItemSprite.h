#pragma once

#include <functional>

#include "model/ShopRules.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// The row of one draw. Its price and countdown are kept up to date.
class ShopItemSprite : public Node {
 public:
  static ShopItemSprite* create(const ShopInfo& offer) { return make<ShopItemSprite>(offer); }
  bool init(const ShopInfo& offer);

  void onBuy(std::function<void()> handler);
  void onInfo(std::function<void()> handler);
  /// Makes BUY a step of the tutorial as well.
  void setTutorialListener();

  const ShopInfo& offer() const { return offer_; }
  int32_t getVipRequired() const { return offer_.vip; }
  int32_t getCurrentCost() const { return cost_; }

 private:
  void updateCountDown(float dt = 0);

  ShopInfo offer_;
  int32_t cost_ = 0;  // as it is shown
  Elements elements_;
};

}  // namespace kelvara
