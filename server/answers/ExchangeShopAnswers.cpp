#include "config/ConfigManager.h"
#include "net/messages/ShopMessages.h"
#include "server/Answers.h"
#include "server/Calendar.h"
#include "server/Exchanges.h"
#include "server/ShopCatalogue.h"

namespace kelvara {

namespace {

constexpr int kOffersShown = 6;

/// What tells offers apart: a used one is still the same.
std::vector<int32_t> idsOf(const std::vector<EventExchangeOffer>& offers) {
  std::vector<int32_t> ids;
  for (const EventExchangeOffer& offer : offers) ids.push_back(offer.id);
  return ids;
}

struct Counter {
  static constexpr const char* kName = "exchange shop";
  Restocking restocking;
  std::vector<EventExchangeOffer> offers;

  /// The first offer is always there.
  void restock() {
    const auto draw = [] {
      auto drawn = pickSome(shopCatalogue().exchangeOffers, kOffersShown);
      if (!drawn.empty()) drawn.front() = shopCatalogue().exchangeOffers.front();
      return drawn;
    };
    offers = drawAnew(offers, draw, idsOf);
  }
};

const ExchangeShopInfo& rules(const GameWorld& world) { return world.player.settings.exchangeShop; }

/// The counter while the shop is open.
Counter& counterOf(GameWorld& world) {
  if (!isRunning(world, rules(world).starttime, rules(world).endtime)) refuse("E_EVENT_CLOSE"_code);
  return world.state<Counter>();
}

template <class Reply>
void describe(const GameWorld& world, const Counter& counter, Reply& reply) {
  reply.refreshSeconds = secondsToMidnight(world);
  reply.offers = counter.offers;
  reply.refreshPrice = rules(world).refreshcost;
  reply.refreshesUsed = counter.restocking.refreshes;
}

void listOffers(GameWorld& world, const MessageExchangeShopGet&,
                MessageReturnExchangeShopGet& reply) {
  Counter& counter = counterOf(world);
  if (counter.restocking.isDue(world)) counter.restock();
  describe(world, counter, reply);
}

void trade(GameWorld& world, const MessageExchangeShopBuy& request,
           MessageReturnExchangeShopBuy& reply) {
  Counter& counter = counterOf(world);
  if (request.offer < 0 || request.offer >= std::ssize(counter.offers))
    refuse("E_NOT_FIND_GOODS"_code);
  EventExchangeOffer& offer = counter.offers[request.offer];
  reply.rewards = exchange(world, offer, request.choice, request.cards);
  reply.offer = offer;
  reply.items = heldItems(world.role());
}

void refresh(GameWorld& world, const MessageExchangeShopRefresh&,
             MessageReturnExchangeShopRefresh& reply) {
  Counter& counter = counterOf(world);
  const int32_t most = vipOf(world.base()).exchangeRefresh;
  counter.restocking.payRefresh(world, rules(world).refreshcost, most);
  counter.restock();
  describe(world, counter, reply);
}

const Answers kAnswers{answer<listOffers>, answer<trade>, answer<refresh>};

}  // namespace

}  // namespace kelvara
