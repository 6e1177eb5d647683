#include "model/ShopRules.h"

#include "base/Lookup.h"

namespace kelvara {

namespace {

constexpr int64_t kDiscountNotice = 2 * 86400;  // seconds

bool isRunning(const ShopDiscount& discount, const DateTime& now) {
  return DateTime::timeSpan(now, discount.startTime) >= 0 &&
         DateTime::timeSpan(discount.endTime, now) > 0;
}

bool beginsSoon(const ShopDiscount& discount, const DateTime& now) {
  const int64_t wait = DateTime::timeSpan(discount.startTime, now);
  return wait > 0 && wait < kDiscountNotice;
}

}  // namespace

GeneralRewardInfo priceIn(int32_t currency, int32_t amount) {
  GeneralRewardInfo price;
  price.type = currency == ShopCurrency::Festival ? RewardType::FestivalMoney : currency;
  price.setCount(amount);
  return price;
}

bool isOnSale(const ShopInfo& offer, const DateTime& now) {
  return !offer.limited || now.isIn(offer.startTime, offer.endTime);
}

std::optional<ShopDiscount> suitableDiscount(const std::vector<ShopDiscount>& discounts,
                                             int32_t currency, const DateTime& now) {
  for (const auto fits : {isRunning, beginsSoon})
    for (const ShopDiscount& discount : discounts)
      if (discount.type == currency && fits(discount, now)) return discount;
  return std::nullopt;
}

PriceTag priceTag(const ShopInfo& offer, const std::optional<ShopDiscount>& discount,
                  const DateTime& now) {
  if (offer.limited) {
    const int64_t left = DateTime::timeSpan(offer.endTime, now);
    return left < 0 ? PriceTag{offer.price, PriceTag::Expired}
                    : PriceTag{offer.price, PriceTag::Limited, left};
  }
  if (discount && isRunning(*discount, now))
    return {static_cast<int32_t>(int64_t{offer.price} * discount->discount / 100),
            PriceTag::Discounted, DateTime::timeSpan(discount->endTime, now)};
  if (discount && beginsSoon(*discount, now))
    return {offer.price, PriceTag::DiscountSoon, DateTime::timeSpan(discount->startTime, now)};
  return {offer.price};
}

std::optional<GiftAllowance> giftAllowance(const GiftServerInfo& pack,
                                           const std::map<int32_t, GiftDBInfo>& purchases,
                                           int32_t vipLevel, const DateTime& now) {
  if (pack.id != kCountedGift || vipLevel < 0 || vipLevel >= std::ssize(pack.dailyLimits))
    return std::nullopt;
  const GiftDBInfo* last = findIn(purchases, pack.id);
  const bool wasToday = last && DateTime::isSameDay(last->time, now);
  return GiftAllowance{wasToday ? last->count : 0, pack.dailyLimits[vipLevel]};
}

}  // namespace kelvara
