#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <vector>

#include "base/Random.h"
#include "model/RewardEvent.h"
#include "model/ShopRecords.h"
#include "server/GameWorld.h"

namespace kelvara {

/// Everything that the server's shops can sell, from "server/Shops.xml".
struct ShopCatalogue {
  /// A draw: its `ShopInfo`, and what that leaves out.
  struct Draw {
    ShopInfo offer;
    int32_t count = 0, tokens = 0;
    int32_t days = 0;  // on sale; 0 is forever
  };
  struct Discount {
    int32_t currency = 0, percent = 100, days = 0;
  };

  std::vector<Draw> draws;
  std::vector<Discount> discounts;
  GeneralRewards tutorialCards;
  PlayerGiftShopInfo gifts;
  std::map<int32_t, std::vector<GoodsInfo>> goods;  // by `ShopKind`
  SlotShopInfo slot;
  std::vector<GoodsInfo> slotOutside, slotInside, slotPrizes;
  ExchangeShopInfo exchange;
  std::vector<EventExchangeOffer> exchangeOffers;
};

/// Empty until the first world has opened its shops.
const ShopCatalogue& shopCatalogue();

/// Reads the catalogue, and puts the draws and the settings of slot machine and exchange shop into
/// what a login returns.
void openShops(GameWorld& world);

/// When the goods of a shop were last changed. They change every midnight, and for money.
struct Restocking {
  DateTime day;
  int32_t refreshes = 0;  // paid, on that day

  /// True on the first call of a day.
  bool isDue(const GameWorld& world);
  /// Takes the price in money, if the player has made fewer than `most` refreshes today. A refresh
  /// that is due anyway costs nothing.
  void payRefresh(GameWorld& world, int32_t price, int32_t most);
};

/// Up to `count` random articles, in their order.
template <class Article>
std::vector<Article> pickSome(const std::vector<Article>& articles, int count) {
  std::vector<Article> picked;
  std::ranges::sample(articles, std::back_inserter(picked), count, Random::instance().generator());
  return picked;
}

/// Calls `draw` until the result differs from the present one, if it can: the player pays for a
/// change. `looks` picks what the player sees of it.
template <class Drawn, class Looks = std::identity>
Drawn drawAnew(const Drawn& present, auto draw, Looks looks = {}) {
  constexpr int kMostDraws = 100;
  Drawn drawn = draw();
  for (int draws = 1; looks(drawn) == looks(present) && draws < kMostDraws; ++draws) drawn = draw();
  return drawn;
}

}  // namespace kelvara
