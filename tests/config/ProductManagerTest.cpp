#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ProductManager.h"
#include "tests/base/Channel.h"

namespace kelvara {
namespace {

TEST(ProductManagerTest, SellsTheProductsOfTheChannel) {
  TestFiles files{{{"pay", R"(<Any>
      <Product id="1" amount="6" money="60" extra="5" first="60" product="gems" desc="d"/>
      <Product id="1" product="gems" money="9"/><Product2 id="2" product="jewels"/></Any>)"}}};
  Installed<Surroundings, Channel> channel;
  ProductManager products;
  EXPECT_TRUE(products.Load("pay"));
  EXPECT_EQ(*products.getProduct(1), (Product{1, 6, 60, 5, 60, "gems", "d"}));
  EXPECT_EQ(products.getProduct("gems"), products.getProduct(1));
  EXPECT_EQ(products.getProduct("gem"), nullptr);
  EXPECT_EQ(products.getProductMoney("gems", true), std::pair(60, 60));
  EXPECT_EQ(products.getProductMoney("gems", false), std::pair(60, 5));
  EXPECT_EQ(products.getProductMoney("jewels", true), std::pair(0, 0));

  channel->type = 62;
  products.Load("pay");
  ASSERT_EQ(products.products().size(), 1u);
  EXPECT_NE(products.getProduct("jewels"), nullptr);
  EXPECT_FALSE(products.Load("missing"));
  EXPECT_TRUE(products.products().empty());
}

}  // namespace
}  // namespace kelvara
