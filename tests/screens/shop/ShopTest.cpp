#include <gtest/gtest.h>

#include "app/Purchasing.h"
#include "model/ShopRules.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/shop/ShopCommonLayer.h"
#include "server/GuildPurse.h"
#include "server/Guilds.h"
#include "server/answers/AgentAnswers.h"
#include "tests/app/Launch.h"
#include "tests/game/Directly.h"
#include "tests/game/Game.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"

namespace kelvara {

namespace {

std::string heading(const char* key) { return TextStrings::getTitle(key); }

/// The BUY button of the goods at that place.
Node* buyButton(Game& game, int index) {
  for (CellList* list : game.all<CellList>())
    if (Node* cell = list->cell(index)) return game.stage.find(str("BUY"), cell);
  return nullptr;
}

void buyGoods(Game& game, int index) {
  game.tap(buyButton(game, index));
  game.confirm(str("MESTERY_BUY_CONFIRM"));
}

void switchTo(Game& game, const char* key) {
  game.tap(str("SWITCHSHOP"));
  game.tap(str(key));
}

TEST(GoodsShop, ADragBuysNothingAndAPurchaseKeepsThePlace) {
  Game game(Stage::With);
  game.open(LayerId::Shop);
  switchTo(game, "DAILY_SHOP");
  EXPECT_TRUE(game.shows(heading("tlt_pvpStr")));
  game.stage.drag({228, 320}, {228, 420});
  game.settle();
  EXPECT_FALSE(game.shows(str("MESTERY_BUY_CONFIRM")));
  CellList* list = game.all<CellList>().front();
  const Point offset = list->contentOffset();
  EXPECT_GT(offset.y, list->minOffset().y);

  buyGoods(game, 7);  // of which there is one
  skipRewards(game);
  EXPECT_LT(game.role().base.honor, 5000);
  EXPECT_TRUE(game.shows(str("HONOR_COUNT", game.role().base.honor)));
  EXPECT_TRUE(game.shows(str("SALEOUT")));
  EXPECT_EQ(list->contentOffset(), offset);
  game.photograph("shop-goods");

  game.tap(str("SHOP_REFRESH", 20));
  game.confirm(strf("SHOP_REFRESH_CONFIRM", 20));
  EXPECT_TRUE(game.shows(str("SHOP_REFRESH", 19)));
  EXPECT_EQ(list->contentOffset(), list->minOffset());
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(GoodsShop, ARefusedEntryStillSaysWhichShopItIs) {
  Game game;
  game.open(LayerId::ShopCommon);
  game.open(LayerId::Compete);
  const auto openRefused = [&](const std::function<void()>& open, const char* titleKey) {
    game.server.refuseNext("E_SHOP_CLOSED"_code);
    open();
    game.dismiss(str("E_SHOP_CLOSED"));
    EXPECT_TRUE(game.shows(heading(titleKey)));
    EXPECT_FALSE(game.shows(str("SHOP_UPDATE_TIME1")));
  };
  openRefused([&] { game.tap(str("DAILY_SHOP")); }, "tlt_pvpStr");
  EXPECT_TRUE(game.shows(str("HONOR_COUNT", game.role().base.honor)));
  openRefused([&] { game.openPage(HubPage::ExchangeShop); }, "tlt_exchangeShop");
}

TEST(GoodsShop, AfterAFailedSwitchItSellsWhatItShows) {
  Game game;
  game.open(LayerId::Shop);
  switchTo(game, "GUILD_SHOP");
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));
  buyGoods(game, 0);
  EXPECT_EQ(game.sent<MessageMesteryShopBuy>().at(0).shop, ShopKind::Mystery);
}

TEST(GoodsShop, ARefusalAfterMidnightBringsTheNewDaysGoods) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().money = 100'000; });
  game.setTime(1, 23);
  game.open(LayerId::Shop);
  for (int left = 20; left > 0; --left) {
    game.tap(str("SHOP_REFRESH", left));
    game.confirm(strf("SHOP_REFRESH_CONFIRM", 20 + 10 * (20 - left)));
  }
  const auto place = [&] { return game.all<CellList>().back()->contentOffset(); };
  game.stage.drag({280, 400}, {280, 600});
  game.stage.run(1);
  const Point before = place();
  game.tap(str("SHOP_REFRESH", 0));
  game.dismiss(str("SHOP_REFRESH_MAX"));
  EXPECT_EQ(place(), before);
  EXPECT_EQ(game.sent<MessageMesteryShopGet>().size(), 1u);

  game.passTime(3900);
  game.tap(str("SHOP_REFRESH", 0));
  game.dismiss(str("SHOP_REFRESH_MAX"));
  EXPECT_TRUE(game.shows(str("SHOP_REFRESH", 20)));

  game.passTime(24 * 3600);
  buyGoods(game, 2);
  game.dismiss(str("E_SHOP_REFRESH"));
  buyGoods(game, 2);
  skipRewards(game);
  EXPECT_EQ(game.sent<MessageMesteryShopBuy>().size(), 2u);
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(GoodsShop, TheFirstRefreshOfANewDayIsFreeAndItsGoodsStay) {
  Game game;
  const auto ask = [&](const auto& request) { return askDirectly(game.server, request).second; };
  ask(MessageMesteryShopGet{});
  ask(MessageExchangeShopGet{});
  game.passTime(24 * 3600);
  const auto goods = ask(MessageMesteryShopRefresh{}).goods;
  EXPECT_EQ(ask(MessageMesteryShopGet{}).goods, goods);
  const auto offers = ask(MessageExchangeShopRefresh{}).offers;
  EXPECT_EQ(ask(MessageExchangeShopGet{}).offers, offers);
  EXPECT_EQ(game.serverRole().base.money, 10'000);
  EXPECT_EQ(ask(MessageMesteryShopRefresh{}).base.money, 10'000 - 20);
}

TEST(GoodsShop, SellsNoStrategyThatThePlayerHasOrCantUse) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.base().level = 25;  // Moat (7) opens at level 29
    world.role().strategies = {{1, {.uid = 1, .id = 5}}};
  });
  std::set<int32_t> sold;
  for (int day = 0; day < 30; ++day) {
    for (const GoodsInfo& article :
         askDirectly(game.server, MessageMesteryShopGet{ShopKind::Arena}).second.goods)
      for (const GeneralRewardInfo& item : article.goods.items)
        if (item.type == RewardType::Strategy) sold.insert(item.strategy.id);
    game.passTime(24 * 3600);
  }
  EXPECT_EQ(sold, std::set<int32_t>{6});
}

TEST(GoodsShop, ThatOfTheGuildLoadsAsAScreenAndTakesContribution) {
  Game game;
  game.arrange([](GameWorld& world) {
    joinGuild(world);
    world.state<GuildPurse>().contribution = 700;
  });
  game.guild->members = {{.roleId = game.role().base.playerId, .contribution = 700}};
  game.player->shop.shopKind = ShopKind::Guild;
  game.open(LayerId::ShopCommon);
  buyGoods(game, 0);
  const int32_t left =
      game.server.with([](GameWorld& world) { return world.state<GuildPurse>().contribution; });
  EXPECT_LT(left, 700);
  EXPECT_TRUE(game.shows(str("CONTRIBUTE_COUNT", left)));
  skipRewards(game);

  // The price on the screen is paid, not the next one, which comes with the reply.
  const auto buy = [&](int index, int32_t nextPrice) {
    MessageReturnMesteryShopBuy reply{.base = game.role().base};
    reply.goods = {{RewardType::Contribute, nextPrice, 1}};
    withReply(game, reply, [&] { buyGoods(game, index); });
    return game.guild->GetSelfMember()->contribution;
  };
  const int32_t before = buy(1, 40);
  EXPECT_EQ(buy(0, 5), before - 40);
  EXPECT_TRUE(game.shows(str("CONTRIBUTE_COUNT", before - 40)));

  game.open(LayerId::Main);
  game.player->shop.shopKind = ShopKind::Arena;
  game.open(LayerId::ShopCommon);
  const int32_t held = buy(0, 7);  // for honour
  EXPECT_EQ(buy(0, 7), held - 7) << "other shops may take contribution as well";
}

TEST(GoodsShop, ThoseOfTheModesArePagesOfTheHub) {
  Game game;
  game.open(LayerId::WorkdayEvent);
  for (const auto& [screen, key] : {std::pair{HubScreen::DailyBossShop, "tlt_bossStr"},
                                    {HubScreen::WeekendShop, "tlt_weekendpvpStr"},
                                    {HubScreen::ExpeditionShop, "tlt_expeditionStr"}}) {
    EventHub::open(screen);
    game.settle();
    EXPECT_TRUE(game.shows(heading(key)));
    game.tap(str("BACK"));
    EXPECT_TRUE(game.all<EventShopLayer>().empty());
    EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
  }
}

TEST(GiftShop, TheCountedPackHasALimitForEachDay) {
  Game game(Stage::With);
  game.open(LayerId::BuyCard);
  game.tap(260, 700);
  ASSERT_EQ(game.layer(), LayerId::GiftShop);
  game.photograph("shop-gifts");
  game.tapInRow("0/5", str("BUY"));
  EXPECT_TRUE(game.shows(str("GIFT_TIPS", 0, 5)));
  game.tap(str("GUILD_CONTRIBUTE_MAXNUMBER"));
  game.tap(str("CONFIRM"));
  skipRewards(game);
  EXPECT_EQ(game.role().base.apPill, 15);
  game.tapInRow("5/5", str("BUY"));
  game.dismiss(str("GIFT_BUY_LIMIT"));

  game.tapInRow("Purse of gold", str("BUY"));
  skipRewards(game);
  EXPECT_EQ(game.role().base.money, 10'000 - 5 * 30 - 100);
  game.stage.drag({200, 200}, {200, 600});
  game.tapInRow("Royal chest", str("BUY"));
  game.cancel(str("E_NOT_ENOUGH_VIP"));
  EXPECT_EQ(game.sent<MessageGiftShopBuy>().size(), 2u);

  game.passTime(86400);
  game.open(LayerId::BuyCard);
  game.open(LayerId::GiftShop);
  EXPECT_TRUE(game.shows("0/5"));
}

TEST(GiftShop, TheirNumberIsTypedOnAKeyboardOfDigits) {
  struct Phone : Host {
    void openKeyboard(Keyboard kind) override { opened = kind; }
    std::optional<Keyboard> opened;
  };
  Game game;
  Installed<Host, Phone> phone;
  game.open(LayerId::GiftShop);
  game.tapInRow("0/5", str("BUY"));
  game.tap(game.all<EditBox>().at(0));
  EXPECT_EQ(phone->opened, Keyboard::Number);
}

TEST(GiftShop, APriceInAnotherCurrencyIsLeftToTheServer) {
  Game game;
  MessageReturnGiftShopGet reply;
  GiftServerInfo& pack = reply.shop.gifts.emplace_back().offer;
  pack.id = 1;
  pack.currency = ShopCurrency::Ticket;
  pack.price = 5;
  withReply(game, reply, [&] { game.open(LayerId::GiftShop); });
  game.tap(str("BUY"));
  EXPECT_EQ(game.sent<MessageGiftShopBuy>().size(), 1u);
}

/// A store in which every order is paid at once.
struct Store : Host {
  void purchase(const Payment& payment) override {
    Http::instance().send({.method = HttpRequest::Method::Post,
                           .url = payment.agentUrl + PaidOrder::path,
                           .body = createToJson(PaidOrder{payment.orderId})},
                          [](const HttpResponse&) { Purchasing::checkPurchase(); });
  }
};

TEST(Recharge, RaisesMoneyAndVipLevel) {
  Launch game(Stage::With);
  Installed<Host, Store> store;
  game.arrange([](GameWorld& world) {
    world.base().vipLevel = 0;
    world.base().monthCardEnd = DateTime(2025, 3, 7, 0, 0, 0);
  });
  game.open(LayerId::GiftShop);
  game.tap(530, 700);
  ASSERT_EQ(game.layer(), LayerId::Pay);
  EXPECT_TRUE(game.shows(heading("tlt_rcgBnrTltFst")));
  EXPECT_EQ(game.all<CellList>().at(0)->contentSize().height, 190 + 8 * 108);
  game.photograph("pay-top");
  for (const Point start : {Point{258, 630}, {200, 200}})  // the first on a card of the banner
    game.stage.drag(start, start + Point{0, 320});
  game.settle();
  game.photograph("pay-cards");
  EXPECT_TRUE(game.shows(str("MONTH_GIFT_VALIDITY") + "2025-03-07"));
  EXPECT_TRUE(game.shows(str("SEASON_GIFT_NOT_EXIST")));
  EXPECT_FALSE(game.shows("30000"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::GiftShop);

  game.open(LayerId::Pay);
  game.tapInRow(str("NUM_RMB", 30), str("PAY"));
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 300, 300));
  EXPECT_EQ(game.role().base.money, 10'000 + 300 + 300);
  EXPECT_EQ(game.role().base.vipLevel, 2);
  EXPECT_TRUE(game.shows("30")) << "the product now shows the bonus of later purchases";

  game.stage.run(5);  // until the banner has left the top of the page
  game.tap(str("VIP_BTN"));
  game.photograph("pay-vip");
  for (const std::string& shown :
       {heading("tlt_VIP") + "2" + heading("tlt_vipInf"), heading("tlt_VIP") + "3",
        std::string("400"), std::string("100")})
    EXPECT_TRUE(game.shows(shown)) << shown;
}

TEST(Recharge, TheCardsGiveEveryDayWhatTheShopPromises) {
  Launch game;
  game.arrange([](GameWorld& world) {
    world.base().monthCardEnd = world.base().seasonCardEnd = world.now().addDays(9);
  });
  game.open(LayerId::Pay);
  for (int i = 0; i < 2; ++i) game.stage.drag({200, 200}, {200, 520});
  game.settle();
  EXPECT_EQ(std::ranges::count(game.texts(), "100"), 2);
  game.open(LayerId::Reward);
  for (const char* card : {"Monthly pass", "Season pass"}) {
    const int32_t money = game.role().base.money;
    game.tapInRow(card, str("REWARD_RECEIVE"));
    skipRewards(game);
    EXPECT_EQ(game.role().base.money, money + 100) << card;
  }
}

TEST(Recharge, TheTopLevelHasNoGapAndSeesEveryProduct) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().vipLevel = 15; });
  game.open(LayerId::Pay);
  EXPECT_EQ(std::ranges::count(game.texts(), "30000"), 2);
  EXPECT_FALSE(std::ranges::count(game.texts(), "0")) << "a product without a bonus shows none";
  game.tap(str("VIP_BTN"));
  EXPECT_FALSE(game.shows(str("VIP_GAP_PRE")));
}

}  // namespace

}  // namespace kelvara
