#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/ClientInfoManager.h"
#include "model/ShopRules.h"
#include "net/messages/ShopMessages.h"
#include "server/Answers.h"
#include "server/Calendar.h"
#include "server/Guilds.h"
#include "server/Ledger.h"
#include "server/ShopCatalogue.h"

namespace kelvara {

namespace {

// --- The six goods shops

constexpr int kGoodsShown = 8;

struct Shelf {
  Restocking restocking;
  std::vector<GoodsInfo> goods;

  int32_t refreshPrice() const { return 20 + 10 * restocking.refreshes; }
};

struct Shelves {
  static constexpr const char* kName = "shops";
  std::map<int32_t, Shelf> byKind;
};

/// Leaves out strategies that the player can't use yet or already has.
void restock(GameWorld& world, Shelf& shelf, int32_t kind) {
  const auto isUseless = [&](const GeneralRewardInfo& item) {
    const int32_t id = item.strategy.id;
    return item.type == RewardType::Strategy &&
           (lockingLevel({.id = id}, world.base()) ||
            std::ranges::any_of(world.role().strategies,
                                [&](const auto& entry) { return entry.second.id == id; }));
  };
  std::vector<GoodsInfo> articles = shopCatalogue().goods.at(kind);
  std::erase_if(articles, [&](const GoodsInfo& article) {
    return std::ranges::any_of(article.goods.items, isUseless);
  });
  shelf.goods = pickSome(articles, kGoodsShown);
}

/// Null for a shop that doesn't exist or is closed to this player.
Shelf* shelfOf(GameWorld& world, int32_t kind) {
  if (!shopCatalogue().goods.contains(kind)) return nullptr;
  if (kind == ShopKind::Guild && !ownGuild(world)) return nullptr;
  return &world.state<Shelves>().byKind[kind];
}

int32_t whyClosed(int32_t kind) {
  return kind == ShopKind::Guild ? "E_GUILD_NOT_HAS_GUILD"_code : "E_SHOP_CLOSED"_code;
}

void describe(const GameWorld& world, const Shelf& shelf, GoodsReply& reply) {
  reply = {secondsToMidnight(world), shelf.refreshPrice(), shelf.restocking.refreshes, shelf.goods};
}

void listGoods(GameWorld& world, const MessageMesteryShopGet& request,
               MessageReturnMesteryShopGet& reply) {
  Shelf* shelf = shelfOf(world, request.shop);
  if (!shelf) refuse(whyClosed(request.shop));
  if (shelf->restocking.isDue(world)) restock(world, *shelf, request.shop);
  describe(world, *shelf, reply);
}

void buyGoods(GameWorld& world, const MessageMesteryShopBuy& request,
              MessageReturnMesteryShopBuy& reply) {
  // The player means the goods on the screen, not those that a new day would bring.
  const Shelf* seen = findIn(world.state<Shelves>().byKind, request.shop);
  if (!seen || !DateTime::isSameDay(seen->restocking.day, world.now()))
    refuse("E_SHOP_REFRESH"_code);
  Shelf* shelf = shelfOf(world, request.shop);
  if (!shelf || !findAt(shelf->goods, request.index)) refuse("E_NOT_FIND_GOODS"_code);
  GoodsInfo& article = shelf->goods[request.index];
  if (article.stock < 1) refuse("E_GOODS_BUY_OUT"_code);
  pay(world, article.costType, article.price);
  --article.stock;
  const GeneralRewardsReturn rewards = grant(world, article.goods);
  reply = {secondsToMidnight(world), shelf->refreshPrice(), shelf->goods, rewards};
}

void refreshGoods(GameWorld& world, const MessageMesteryShopRefresh& request,
                  MessageReturnMesteryShopRefresh& reply) {
  Shelf* shelf = shelfOf(world, request.shop);
  if (!shelf) refuse(whyClosed(request.shop));
  shelf->restocking.payRefresh(world, shelf->refreshPrice(), common().ShopMaxRefresh);
  restock(world, *shelf, request.shop);
  describe(world, *shelf, reply);
}

// --- Gift packs

constexpr int32_t kMostGiftsAtOnce = 150;

struct GiftPurchases {
  static constexpr const char* kName = "gift shop";
  std::map<int32_t, GiftDBInfo> byPack;
};

void listGifts(GameWorld& world, const MessageGiftShopGet&, MessageReturnGiftShopGet& reply) {
  reply = {shopCatalogue().gifts, world.state<GiftPurchases>().byPack};
}

void buyGift(GameWorld& world, const MessageGiftShopBuy& request, MessageReturnGiftShopBuy& reply) {
  const std::vector<GiftInfo>& gifts = shopCatalogue().gifts.gifts;
  const GiftInfo* gift =
      findBy(gifts, [](const GiftInfo& each) { return each.offer.id; }, request.gift);
  if (!gift || request.count < 1 || request.count > kMostGiftsAtOnce)
    refuse("E_NOT_FIND_GOODS"_code);
  const GiftServerInfo& pack = gift->offer;
  if (world.base().vipLevel < pack.vip) refuse("E_NOT_ENOUGH_VIP"_code);
  auto& purchases = world.state<GiftPurchases>().byPack;
  const auto allowance = giftAllowance(pack, purchases, world.base().vipLevel, world.now());
  if (allowance && request.count > allowance->left()) refuse("E_GOODS_BUY_OUT"_code);
  pay(world, {{priceIn(pack.currency, pack.price * request.count)}});

  for (int32_t i = 0; i < request.count; ++i) reply.rewards.add(grant(world, pack.goods));
  GiftDBInfo& bought = purchases[pack.id];
  if (isNewDay(world, bought.time)) bought.count = 0;
  bought.count += request.count;
  reply.shop = shopCatalogue().gifts;
  reply.gift = pack.id;
  reply.bought = bought;
}

const Answers kAnswers{answer<listGoods>, answer<buyGoods>, answer<refreshGoods>, answer<listGifts>,
                       answer<buyGift>};

}  // namespace

}  // namespace kelvara
