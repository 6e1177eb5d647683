#include <gtest/gtest.h>

#include "net/messages/ShopMessages.h"
#include "screens/shop/ExchangeShopLayer.h"
#include "tests/game/Directly.h"
#include "tests/game/Game.h"
#include "tests/game/Rewards.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

void exchange(Game& game, const std::string& title) {
  game.tapInRow(title, str("FESTIVAL_EXCHANGE"));
  game.confirm(strf("EXCHANGE_COMFIRM", title));
}

TEST(ExchangeShop, ACardIsPaidThroughThePicker) {
  static constexpr int64_t kUid = 7'000'000'013;
  const std::string title = "A hero for a friend";
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    world.role().cards[kUid] = world.role().cards.extract(113).mapped();
    world.role().cards[kUid].uid = kUid;
  });
  game.openPage(HubPage::ExchangeShop);
  game.photograph("exchange-shop");
  exchange(game, title);
  game.dismiss(str("E_EXCHANGE_COST_NOT_ENOUGH"));

  game.stage.drag({280, 400}, {280, 425});
  game.settle();
  const Point offset = game.all<CellList>().back()->contentOffset();
  game.tap(game.all<RewardIcon>().front()->picture());
  ASSERT_EQ(game.layer(), LayerId::CardSelect);
  game.tap(game.all<CardSprite>().at(0));
  EXPECT_EQ(game.all<CellList>().back()->contentOffset(), offset);

  exchange(game, title);
  skipRewards(game);
  EXPECT_EQ(game.sent<MessageExchangeShopBuy>().at(0).cards, (std::vector<int64_t>{kUid, -1, -1}));
  EXPECT_FALSE(game.role().cards.contains(kUid));
  EXPECT_TRUE(game.shows(strf("ACTIVITY_GIFT_COUNT", 0, 1)));
  EXPECT_TRUE(game.role() == game.serverRole());

  game.stage.drag({280, 425}, {280, 400});
  game.settle();
  const Point scrolledBack = game.all<CellList>().back()->contentOffset();
  game.passTime(24 * 3600);
  exchange(game, title);
  game.dismiss(str("E_EXCHANGE_COST_NOT_ENOUGH"));
  EXPECT_TRUE(game.shows(strf("ACTIVITY_GIFT_COUNT", 1, 1))) << "the new day's offers are shown";
  EXPECT_EQ(game.all<CellList>().back()->contentOffset(), scrolledBack);

  game.stage.drag({280, 400}, {280, 440});
  game.settle();
  const Point scrolledOn = game.all<CellList>().back()->contentOffset();
  game.tap(str("SHOP_REFRESH", 6));
  game.confirm(strf("SHOP_REFRESH_CONFIRM", 40));
  EXPECT_EQ(game.all<CellList>().back()->contentOffset(), scrolledOn);
}

TEST(ExchangeShop, APaidRefreshBringsOtherOffers) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().vipLevel = 15; });
  const auto titles = [](const auto& reply) {
    std::vector<std::string> all;
    for (const EventExchangeOffer& offer : reply.offers) all.push_back(offer.title);
    return all;
  };
  std::vector<std::string> shown =
      titles(askDirectly(game.server, MessageExchangeShopGet{}).second);
  for (int refreshes = 0; refreshes < 15; ++refreshes) {
    game.server.with([](GameWorld& world) { world.loadStates(world.saveStates()); });
    const auto [code, reply] = askDirectly(game.server, MessageExchangeShopRefresh{});
    ASSERT_EQ(code, 0);
    EXPECT_NE(std::exchange(shown, titles(reply)), titles(reply))
        << "a refresh changes the offers, even after a restart";
  }
}

TEST(ExchangeShop, RefreshesAsOftenAsTheVipLevelAllows) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().vipLevel = 0; });
  game.openPage(HubPage::ExchangeShop);
  for (int left = 3; left > 0; --left) {
    game.tap(str("SHOP_REFRESH", left));
    game.confirm(strf("SHOP_REFRESH_CONFIRM", 40));
  }
  game.tap(str("SHOP_REFRESH", 0));
  game.dismiss(str("SHOP_REFRESH_MAX"));
  EXPECT_EQ(game.role().base.money, 10'000 - 3 * 40);

  game.passTime(24 * 3600);
  game.tap(str("SHOP_REFRESH", 0));
  game.dismiss(str("SHOP_REFRESH_MAX"));
  EXPECT_TRUE(game.shows(str("SHOP_REFRESH", 3)));
}

}  // namespace

}  // namespace kelvara
