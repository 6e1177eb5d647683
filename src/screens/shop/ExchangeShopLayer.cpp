#include "screens/shop/ExchangeShopLayer.h"

#include "app/AppUtils.h"
#include "config/ConfigManager.h"
#include "model/Player.h"
#include "net/messages/ShopMessages.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Offers, Refresh, Countdown };

constexpr auto kPage =
    table(sideFrames(848), list(Offers, {28.5f, 220}, {583, 525}, {ExchangeCounter::kRowSize}),
          refreshButton(Refresh).touch(-1).hidden(), refreshBar(Countdown, 180));

constexpr const char* kAnalyticsEvent = "#ExchangeShop";

}  // namespace

bool ExchangeShopLayer::init() {
  elements_.build(this, kPage);
  elements_.onClick(Refresh, [this] { onRefresh(); });
  return true;
}

void ExchangeShopLayer::onEnter() {
  TitledLayer::onEnter();
  layout();
}

void ExchangeShopLayer::onExit() {
  if (!offers_.empty()) client().picker.exchangeListOffset = elements_.list(Offers)->depth();
  TitledLayer::onExit();
}

void ExchangeShopLayer::updateShopInfo(const auto& reply) {
  if (!isOnStage()) return;
  const bool opens = offers_.empty();
  offers_ = reply.offers;
  refreshPrice_ = reply.refreshPrice;
  refreshesUsed_ = reply.refreshesUsed;
  if (refreshPrice_ >= 1) {
    elements_.setVisible(Refresh, true);
    elements_.setText(Refresh, str("SHOP_REFRESH", refreshesLeft()));
  }
  startRefreshCountdown(elements_.countdown(Countdown), reply.refreshSeconds);

  showOffers();
  if (opens) elements_.list(Offers)->scrollTo(client().picker.exchangeListOffset);
  for (const EventExchangeOffer& offer : offers_)
    if (offer.used < offer.count) AppUtils::trackEvent(kAnalyticsEvent, offer.id, 0, 1, 0);
}

void ExchangeShopLayer::layout() {
  send(MessageExchangeShopGet{}, this, [this](auto& reply) { updateShopInfo(reply); });
}

void ExchangeShopLayer::onRefresh() {
  askForRefresh(refreshesLeft(), refreshPrice_, this, [this] { refresh(); }, [this] { layout(); });
}

void ExchangeShopLayer::refresh() {
  send(MessageExchangeShopRefresh{}, this, [this](auto& reply) {
    player() = reply.base;
    counter_.forgetPicks();
    updateShopInfo(reply);
  });
}

void ExchangeShopLayer::exchange(const ExchangeOrder& order) {
  const int32_t row = order.position;
  if (row >= std::ssize(offers_)) return;
  send(MessageExchangeShopBuy{row, order.choice, order.cards}, this, [this, row](auto& reply) {
    counter_.complete(reply.base, reply.rewards, reply.items);
    offers_[row] = reply.offer;
    if (isOnStage()) showOffers();
  });
  AppUtils::trackEvent(kAnalyticsEvent, offers_[row].id, order.choice, 0, 1);
}

void ExchangeShopLayer::showOffers() {
  elements_.list(Offers)->fill(
      static_cast<int>(offers_.size()),
      [this](int row) { return counter_.makeRow(offers_[row], row); }, CellList::Keep);
}

int32_t ExchangeShopLayer::refreshesLeft() const {
  return vipOf(player()).exchangeRefresh - refreshesUsed_;
}

}  // namespace kelvara
