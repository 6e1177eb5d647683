#pragma once

#include "model/RewardEvent.h"
#include "model/ShopRecords.h"
#include "net/messages/SharedReplies.h"

// The shops: the mystery shop and those of the modes, which share a screen; the slot machine; the
// exchange shop; the gift shop.

namespace kelvara {

/// What a shop sells until it changes its goods.
struct GoodsReply {
  int32_t refreshSeconds = 0;  // until the goods change by themselves
  int32_t refreshPrice = 0;    // of the next paid refresh
  int32_t refreshesUsed = 0;   // paid ones
  std::vector<GoodsInfo> goods;
};
struct GoodsRefreshReply : GoodsReply {
  RoleBase base;
  static bool fields(auto& self, auto& io) {
    return io(self.refreshSeconds, self.refreshPrice, self.refreshesUsed, self.goods, self.base);
  }
};

struct MessageReturnMesteryShopGet : GoodsReply {
  static constexpr int32_t typeId = 541;
};
struct MessageMesteryShopGet {
  static constexpr int32_t typeId = 540;
  using Reply = MessageReturnMesteryShopGet;
  int32_t shop = 0;  // `ShopState::shopKind`
};

struct MessageReturnMesteryShopBuy {
  static constexpr int32_t typeId = 543;
  int32_t refreshSeconds = 0, refreshPrice = 0;
  std::vector<GoodsInfo> goods;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessageMesteryShopBuy {
  static constexpr int32_t typeId = 542;
  using Reply = MessageReturnMesteryShopBuy;
  int32_t shop = 0;
  int32_t index = 0;
};

struct MessageReturnMesteryShopRefresh : GoodsRefreshReply {
  static constexpr int32_t typeId = 545;
};
struct MessageMesteryShopRefresh {
  static constexpr int32_t typeId = 544;
  using Reply = MessageReturnMesteryShopRefresh;
  int32_t shop = 0;
};

// The slot machine.

struct MessageReturnSlotShopGet {
  static constexpr int32_t typeId = 547;
  int32_t refreshSeconds = 0, refreshPrice = 0;
  int32_t progress = 0;                   // percent
  int32_t entered = 0;                    // 1 after `MessageSlotShopEnter`
  int32_t hintBefore = 0, hintAfter = 0;  // the number in the hint, before and after entering
  int32_t refreshesUsed = 0;
  std::vector<GoodsInfo> goods;
};
struct MessageSlotShopGet {
  static constexpr int32_t typeId = 546;
  using Reply = MessageReturnSlotShopGet;
  int32_t shop = 0;
};

struct MessageReturnSlotShopBuy {
  static constexpr int32_t typeId = 549;
  int32_t refreshSeconds = 0, refreshPrice = 0;
  int32_t landed = 0;    // index of the goods on which the wheel stops
  int32_t progress = 0;  // percent
  std::vector<GoodsInfo> goods;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessageSlotShopBuy {
  static constexpr int32_t typeId = 548;
  using Reply = MessageReturnSlotShopBuy;
};

struct MessageReturnSlotShopBuyConfirm {
  static constexpr int32_t typeId = 551;
  int32_t taken = 0;  // unless this is 1, the rest has no meaning
  GeneralRewardsReturn rewards;
  RoleBase base;
};
/// Takes or declines the goods on which the wheel has stopped.
struct MessageSlotShopBuyConfirm {
  static constexpr int32_t typeId = 550;
  using Reply = MessageReturnSlotShopBuyConfirm;
  static constexpr bool outlivesDay = true;
  int32_t take = 0;
};

struct MessageReturnSlotShopRefresh : GoodsRefreshReply {
  static constexpr int32_t typeId = 553;
};
struct MessageSlotShopRefresh {
  static constexpr int32_t typeId = 552;
  using Reply = MessageReturnSlotShopRefresh;
  int32_t shop = 0;
};

struct MessageReturnSlotShopEnter {
  static constexpr int32_t typeId = 555;
  std::vector<GoodsInfo> goods;
};
struct MessageSlotShopEnter {
  static constexpr int32_t typeId = 554;
  using Reply = MessageReturnSlotShopEnter;
};

struct MessageReturnSlotShopExit {
  static constexpr int32_t typeId = 557;
};
struct MessageSlotShopExit {
  static constexpr int32_t typeId = 556;
  using Reply = MessageReturnSlotShopExit;
};

// The exchange shop.

struct MessageReturnExchangeShopGet {
  static constexpr int32_t typeId = 621;
  int32_t refreshSeconds = 0;
  std::vector<EventExchangeOffer> offers;
  int32_t refreshPrice = 0, refreshesUsed = 0;
};
struct MessageExchangeShopGet {
  static constexpr int32_t typeId = 620;
  using Reply = MessageReturnExchangeShopGet;
};

struct MessageReturnExchangeShopBuy {
  static constexpr int32_t typeId = 623;
  EventExchangeOffer offer;  // in its new state
  GeneralRewardsReturn rewards;
  RoleBase base;
  HeldItems items;
};
struct MessageExchangeShopBuy {
  static constexpr int32_t typeId = 622;
  using Reply = MessageReturnExchangeShopBuy;
  int32_t offer = 0;           // index
  int32_t choice = 0;          // index in the chest that the offer gives
  std::vector<int64_t> cards;  // one per cost, -1 if it isn't a card; then -1 for each of the goods
};

struct MessageReturnExchangeShopRefresh {
  static constexpr int32_t typeId = 625;
  RoleBase base;
  int32_t refreshSeconds = 0;
  std::vector<EventExchangeOffer> offers;
  int32_t refreshPrice = 0, refreshesUsed = 0;
};
struct MessageExchangeShopRefresh {
  static constexpr int32_t typeId = 624;
  using Reply = MessageReturnExchangeShopRefresh;
};

// The gift shop.

struct MessageReturnGiftShopGet {
  static constexpr int32_t typeId = 559;
  PlayerGiftShopInfo shop;
  std::map<int32_t, GiftDBInfo> bought;  // by gift
};
struct MessageGiftShopGet {
  static constexpr int32_t typeId = 558;
  using Reply = MessageReturnGiftShopGet;
};

struct MessageReturnGiftShopBuy {
  static constexpr int32_t typeId = 561;
  GeneralRewardsReturn rewards;
  RoleBase base;
  PlayerGiftShopInfo shop;
  int32_t gift = 0;
  GiftDBInfo bought;  // of that gift
};
struct MessageGiftShopBuy {
  static constexpr int32_t typeId = 560;
  using Reply = MessageReturnGiftShopBuy;
  int32_t gift = 0, count = 0;
};

/// Nobody sends this pair: the offers of the card-draw shop come with the login.
struct MessageReturnGetShopList {
  static constexpr int32_t typeId = 205;
  ShopStruct shop;
};
struct MessageGetShopList {
  static constexpr int32_t typeId = 204;
  using Reply = MessageReturnGetShopList;
};

using ShopMessages =
    Types<MessageMesteryShopGet, MessageMesteryShopBuy, MessageMesteryShopRefresh,
          MessageSlotShopGet, MessageSlotShopBuy, MessageSlotShopBuyConfirm, MessageSlotShopRefresh,
          MessageSlotShopEnter, MessageSlotShopExit, MessageExchangeShopGet, MessageExchangeShopBuy,
          MessageExchangeShopRefresh, MessageGiftShopGet, MessageGiftShopBuy, MessageGetShopList>;

}  // namespace kelvara
