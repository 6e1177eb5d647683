#pragma once

#include <map>
#include <optional>
#include <vector>

#include "model/RoleBase.h"
#include "model/ShopRecords.h"

namespace kelvara {

// What the shops offer, and at which price.

/// The currencies of draws and gift packs.
struct ShopCurrency {
  enum Code : int32_t { Gold, Money, Ticket, Festival };
};

/// An amount of a `ShopCurrency` in the common form of prices and rewards.
GeneralRewardInfo priceIn(int32_t currency, int32_t amount);

// --- Draws

/// The id of the only offer during the tutorial. It is never shown afterwards.
constexpr int32_t kTutorialOffer = 100;

bool isOnSale(const ShopInfo& offer, const DateTime& now);

/// The discount for that currency: the first in the list that is running, or else the first that
/// begins within two days.
std::optional<ShopDiscount> suitableDiscount(const std::vector<ShopDiscount>& discounts,
                                             int32_t currency, const DateTime& now);

/// The price and state of an offer at a given time.
struct PriceTag {
  enum State { Usual, Limited, Expired, Discounted, DiscountSoon };
  int32_t cost = 0;
  State state = Usual;
  int64_t seconds = 0;  // until the state ends, where that is known

  bool operator==(const PriceTag&) const = default;
};
PriceTag priceTag(const ShopInfo& offer, const std::optional<ShopDiscount>& discount,
                  const DateTime& now);

// --- Gift packs

/// The id of the only pack with a daily limit.
constexpr int32_t kCountedGift = 0;

struct GiftAllowance {
  int32_t bought = 0, limit = 0;  // today
  int32_t left() const { return limit - bought; }
};
/// The player's purchases of the pack today; nothing if it has no limit.
std::optional<GiftAllowance> giftAllowance(const GiftServerInfo& pack,
                                           const std::map<int32_t, GiftDBInfo>& purchases,
                                           int32_t vipLevel, const DateTime& now);

// --- Recharges

inline int64_t vipPoints(const RoleBase& player) { return int64_t{10} * player.vipRecharge; }

}  // namespace kelvara
