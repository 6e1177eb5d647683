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

/// All that the server's shops can sell, from "server/Shops.xml".
struct ShopCatalogue {
  /// What a draw gives beside what its `ShopInfo` tells.
  struct Draw {
    ShopInfo offer;
    int32_t count = 0, tokens = 0;
    int32_t days = 0;  // of its sale; 0 is for ever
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

/// Puts the draws, and the times of slot machine and exchange shop, into what a login brings.
void openShops(GameWorld& world);

/// When the goods of a shop were last changed. They change every midnight, and for money.
struct Restocking {
  DateTime day;
  int32_t refreshes = 0;  // paid, on that day

  /// True on the first call of a day.
  bool isDue(const GameWorld& world);
  /// Takes the price in money, if the player has made fewer than `most` refreshes today. Goods that
  /// a new day would change anyway cost nothing.
  int32_t payRefresh(GameWorld& world, int32_t price, int32_t most);

  static bool fields(auto& self, auto& io) { return io(self.day, self.refreshes); }
};

/// At most `count` of the articles, by chance and in their order.
template <class Article>
std::vector<Article> pickSome(const std::vector<Article>& articles, int count) {
  std::vector<Article> picked;
  std::ranges::sample(articles, std::back_inserter(picked), count, Random::instance().generator());
  return picked;
}

/// What `draw` gives, but not the same as at present if there is anything else: it is paid to be
/// new. `looks` tells what makes it the same for the player.
template <class Drawn, class Looks = std::identity>
Drawn drawAnew(const Drawn& present, auto draw, Looks looks = {}) {
  constexpr int kMostDraws = 100;
  Drawn drawn = draw();
  for (int draws = 1; looks(drawn) == looks(present) && draws < kMostDraws; ++draws) drawn = draw();
  return drawn;
}

}  // namespace kelvara
