#include <gtest/gtest.h>

#include "model/ShopRules.h"

namespace kelvara {

namespace {

const DateTime kNow(2024, 5, 6, 12, 0, 0);
constexpr int64_t kTwoDays = 172'800;

ShopDiscount discountOf(int32_t percent, int64_t from, int64_t to, int32_t currency = 1) {
  return {currency, percent, kNow.addSeconds(from), kNow.addSeconds(to)};
}

TEST(ShopRules, ARunningDiscountGoesBeforeOneThatIsComing) {
  const struct {
    std::vector<ShopDiscount> discounts;
    int32_t percent;  // of the one chosen
  } cases[] = {
      {{discountOf(10, 5, 9), discountOf(20, 0, 9), discountOf(30, -5, 9)}, 20},
      {{discountOf(10, kTwoDays - 1, kTwoDays), discountOf(20, 1, 9)}, 10},
      {{discountOf(10, kTwoDays, kTwoDays + 9), discountOf(20, -9, 0), discountOf(30, -1, 9, 0)},
       100},
  };
  for (const auto& [discounts, percent] : cases)
    EXPECT_EQ(suitableDiscount(discounts, 1, kNow).value_or(ShopDiscount{}).discount, percent);
}

TEST(ShopRules, PricesAreCutWithoutOverflowButNotThoseOfLimitedOffers) {
  const ShopDiscount sale = discountOf(30, 0, 60);
  EXPECT_EQ(priceTag({.price = 999}, sale, kNow), (PriceTag{299, PriceTag::Discounted, 60}));
  EXPECT_EQ(priceTag({.price = 2'000'000'000}, sale, kNow).cost, 600'000'000);
  EXPECT_EQ(priceTag({.price = 999}, sale, kNow.addSeconds(60)), PriceTag{999});
  EXPECT_EQ(priceTag({.price = 999, .limited = 1, .endTime = kNow}, sale, kNow),
            (PriceTag{999, PriceTag::Limited, 0}));
}

}  // namespace

}  // namespace kelvara
