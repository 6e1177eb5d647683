#pragma once

#include <vector>

#include "screens/EventHub.h"
#include "screens/campaign/ExchangeCounter.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The exchange shop, a page of the event hub: offers that change every day, or sooner for money.
/// The list reopens where it was left, even after a visit to the card picker.
class ExchangeShopLayer : public TitledLayer {
 public:
  ExchangeShopLayer() : TitledLayer("tlt_exchangeShop") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void layout();
  void onRefresh();
  void refresh();
  void exchange(const ExchangeOrder& order);

  /// Stores and shows the reply to a load or a refresh.
  void updateShopInfo(const auto& reply);
  void showOffers();
  int32_t refreshesLeft() const;

  ExchangeCounter counter_{this, HubPage::ExchangeShop,
                           [this](const ExchangeOrder& order) { exchange(order); },
                           [this] { layout(); }};
  std::vector<EventExchangeOffer> offers_;
  int32_t refreshPrice_ = 0, refreshesUsed_ = 0;
};

}  // namespace kelvara
