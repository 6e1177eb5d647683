#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// One offer of the card-draw shop.
struct ShopInfo {
  std::string name, description;
  std::string icon;  // picture in UI/ShopMenu; the default one when empty
  int32_t id = 0;
  int32_t currency = 0;  // 0 gold, 1 money, 2 ticket, 3 festival money
  int32_t price = 0;
  int32_t hot = 0;  // 1 or more: marked as hot
  int32_t vip = 0;
  uint8_t limited = 0;  // sold only between the two times
  DateTime startTime, endTime;
  std::map<int32_t, float> cards, cards2;  // card ids and their chances in percent

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.name, self.description, self.icon, self.currency, self.price, self.hot,
              self.vip, self.limited, self.startTime, self.endTime, self.cards, self.cards2);
  }
  bool operator==(const ShopInfo&) const = default;
};

/// A discount on the draws that are paid in one currency, except limited offers.
struct ShopDiscount {
  int32_t type = 1;        // as `ShopInfo::currency`
  int32_t discount = 100;  // the percent of the price that is still charged
  DateTime startTime, endTime;

  /// False for an unknown currency or a missing time; the record may then be half read.
  bool loadConfig(const XmlElement& element);

  static bool fields(auto& self, auto& io) {
    return io(self.startTime, self.endTime, self.type, self.discount);
  }
  bool operator==(const ShopDiscount&) const = default;
};

/// The card-draw shop.
struct ShopStruct {
  std::vector<ShopInfo> infos;
  std::vector<ShopDiscount> discounts;

  bool operator==(const ShopStruct&) const = default;
};

/// Settings of the slot-machine shop.
struct SlotShopInfo {
  int32_t slotbasecost = 0, slotcost = 0, refreshcost = 0, maxmoneycount = 0;
  int32_t starttime = 0, endtime = 0;

  bool loadConfig(const XmlElement& element);

  static bool fields(auto& self, auto& io) {
    return io(self.maxmoneycount, self.slotbasecost, self.slotcost, self.refreshcost,
              self.starttime, self.endtime);
  }
  bool operator==(const SlotShopInfo&) const = default;
};

/// Settings of the exchange shop.
struct ExchangeShopInfo {
  int32_t refreshcost = 0, starttime = 0, endtime = 0;

  bool loadConfig(const XmlElement& element);

  bool operator==(const ExchangeShopInfo&) const = default;
};

/// One article of a goods shop.
struct GoodsInfo {
  int32_t costType = 0;  // a `RewardType`
  int32_t price = 0;
  int32_t stock = 0;  // purchases left
  GeneralRewards goods;

  static bool fields(auto& self, auto& io) {
    return io(self.goods, self.costType, self.price, self.stock);
  }
  bool operator==(const GoodsInfo&) const = default;
};

/// One offer of the gift shop.
struct GiftServerInfo {
  int32_t id = 0;
  int32_t currency = 0;  // 0 gold, 1 money
  int32_t price = 0;
  int32_t vip = 0;
  int32_t kind = 0;
  std::string name, description;
  std::string icon;                  // picture in UI/ShopMenu
  std::vector<int32_t> dailyLimits;  // purchases a day, by VIP level
  GeneralRewards goods;

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.currency, self.price, self.vip, self.dailyLimits, self.kind, self.name,
              self.description, self.icon, self.goods);
  }
  bool operator==(const GiftServerInfo&) const = default;
};

/// A gift offer as one player sees it.
struct GiftInfo {
  GiftServerInfo offer;
  int32_t param = 0;  // for the server only

  bool operator==(const GiftInfo&) const = default;
};

struct PlayerGiftShopInfo {
  std::vector<GiftInfo> gifts;

  bool operator==(const PlayerGiftShopInfo&) const = default;
};

/// What the player has bought of one gift offer.
struct GiftDBInfo {
  int32_t first = 0, second = 0;  // for the server only
  int32_t count = 0;              // purchases on the day of `time`
  DateTime time;                  // of the last purchase

  static bool fields(auto& self, auto& io) {
    return io(self.first, self.time, self.second, self.count);
  }
  bool operator==(const GiftDBInfo&) const = default;
};

}  // namespace kelvara
