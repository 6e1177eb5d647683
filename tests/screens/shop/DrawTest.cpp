#include <gtest/gtest.h>

#include <sstream>

#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/ShopRules.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/shop/BuyCardIconPopupLayer.h"
#include "screens/shop/ShopItemSprite.h"
#include "tests/game/Game.h"
#include "tests/game/Rewards.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/GuideIcon.h"

namespace kelvara {

namespace {

constexpr const char *kIntro = "sound/GamblePlus.mp3", *kReveal = "sound/Gamble.mp3";

ShopInfo& offerOf(GameWorld& world, int32_t id) {
  return *std::ranges::find(world.player.settings.shop.infos, id, &ShopInfo::id);
}

/// What was heard since the last call: "I" for an intro, "r" for a reveal.
std::string showHeard(Game& game) {
  std::istringstream sounds(game.sound->heard());
  std::string show;
  for (std::string file; sounds >> file;) show += file == kIntro ? "I" : file == kReveal ? "r" : "";
  return show;
}

void awaitEnd(Game& game) {
  EXPECT_TRUE(game.runUntil([&] { return game.shows(str("CONTINUE_BUY")); }, 60));
}

TEST(Draw, TenCardsAreRevealedInTheirOrder) {
  Game game;
  game.arrange([](GameWorld& world) { offerOf(world, 3).cards = {{4, 30}, {7, 35}, {22, 35}}; });
  game.open(LayerId::BuyCard);
  const Role before = game.role();
  game.tapInRow("Great muster", str("BUY"));
  EXPECT_FALSE(game.shows(str("CONTINUE_BUY")));
  awaitEnd(game);

  std::string show;
  std::vector<int64_t> drawn, shown;
  for (const auto& [uid, card] : game.role().cards) {
    if (before.cards.contains(uid)) continue;
    drawn.push_back(uid);
    show += tables().getCardConfig(card.id)->rarity >= 3 ? "Ir" : "r";
  }
  for (const CardSprite* card : game.all<CardSprite>()) shown.push_back(card->card().uid);
  ASSERT_EQ(drawn.size(), 10u);
  EXPECT_EQ(shown, drawn);
  EXPECT_GE(std::ranges::count(show, 'I'), 2);
  EXPECT_EQ(showHeard(game), show);
  EXPECT_EQ(game.role().base.money, before.base.money - 2520);
  skipRewards(game);  // the tokens

  game.tap(game.all<CardSprite>().front());
  ASSERT_EQ(game.all<CardDetailLayer>().size(), 1u);
  EXPECT_EQ(game.all<CardDetailLayer>().front()->card().uid, drawn.front());
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(Draw, ASkipDuringTheIntroLeavesTheNextDrawItsOwn) {
  Game game;
  game.arrange([](GameWorld& world) { world.role().festivalMoney[0].count = 130; });
  game.open(LayerId::BuyCard);
  game.tapInRow("Lantern night", str("BUY"));
  game.tap(str("SKIP_ANIM"));
  EXPECT_EQ(showHeard(game), "I");
  awaitEnd(game);
  EXPECT_FALSE(showsRewards(game));

  game.tap(str("CONTINUE_BUY"));
  awaitEnd(game);
  EXPECT_EQ(showHeard(game), "Ir");
  game.tap(str("CONTINUE_BUY"));
  game.dismiss(str("E_FESTIVAL_MONEY0_NOT_ENOUGH"));
  EXPECT_EQ(game.sent<MessageBuyCard>().size(), 2u);
}

TEST(Draw, ARefusalIsLoggedAndLeavesNothingToShareOrRepeat) {
  Game game;
  game.open(LayerId::BuyCard);
  game.server.refuseNext("E_SHOP_CLOSED"_code);
  game.tapInRow("Village inn", str("BUY"));
  game.dismiss(str("E_SHOP_CLOSED"));
  EXPECT_THAT(game.files.log->lines, testing::Contains("return buy card: 72"));
  EXPECT_TRUE(game.shows("Village inn"));
  for (const std::string& text :
       {TextStrings::getTitle("tlt_buycard"), str("CONTINUE_BUY"), str("SHARE_INVITE")})
    EXPECT_FALSE(game.shows(text)) << text;
}

TEST(Draw, TheTutorialHasOneOfferAndShowsItsSecondCard) {
  Game game(Game::Newcomer);
  game.arrange([](GameWorld& world) {
    for (ShopInfo& offer : world.player.settings.shop.infos) offer.vip = 1, offer.price = 1'000'000;
  });
  game.open(LayerId::BuyCard);
  EXPECT_EQ(game.all<ShopItemSprite>().size(), 1u);
  game.tapInRow("First friends", str("BUY"));
  awaitEnd(game);
  ASSERT_EQ(game.all<CardSprite>().size(), 1u);
  EXPECT_EQ(game.all<CardSprite>().front()->card().id, 7);
  EXPECT_EQ(game.role().base.tutorialProgress, 2);
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(Draw, RowsFollowTheClock) {
  Game game;
  game.arrange([](GameWorld& world) {
    const DateTime now = world.now();
    world.player.settings.shop.discounts = {{0, 60, now.addHours(25), now.addSeconds(91'000)},
                                            {0, 30, now.addSeconds(91'000), now.addHours(26)}};
    offerOf(world, 3).price = 5000;
    offerOf(world, 4).endTime = now.addHours(2);
    world.base().gold = 3500;
  });
  const auto pass = [&](int64_t seconds) {
    game.passTime(seconds);
    game.stage.run(1.1f);
  };
  game.open(LayerId::BuyCard);
  pass(3570);
  EXPECT_TRUE(game.shows(str("DISCOUNT_SOON_TIME", 1, 0, 0)));
  game.tapInRow("Village inn", str("BUY"));
  game.dismiss(str("E_NOT_ENOUGH_GOLD"));

  pass(24 * 3600 + 1800);
  EXPECT_TRUE(game.shows(str("DISCOUNT_LAST_TIME", 0, 0, 30)));
  EXPECT_TRUE(game.shows("1500")) << "the price of the second discount";
  game.stage.drag({250, 300}, {250, 360});
  EXPECT_TRUE(game.shows(str("LIMIT_EXPIRE_TIME")));
  game.tapInRow("Lantern night", str("BUY"));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
  game.stage.drag({250, 360}, {250, 300});
  game.tapInRow("Village inn", str("BUY"));
  EXPECT_EQ(game.role().base.gold, 2000);
  awaitEnd(game);
  game.tap(str("CONTINUE_BUY"));
  EXPECT_EQ(game.role().base.gold, 500);
}

TEST(Draw, VipLevelAndRestrictedModeNarrowTheChoice) {
  Game game;
  game.arrange([](GameWorld& world) {
    offerOf(world, 3).vip = 9;
    world.base().level = 20;
  });
  game.player->login.restrictedMode = 1;
  game.open(LayerId::BuyCard);
  EXPECT_EQ(game.all<CellList>().at(0)->count(), 1) << "no room is left for the others";
  game.tapInRow("Village inn", str("BUY"));
  game.dismiss(strf("E_NOT_ENOUGH_VIP_LEVEL", 9));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
}

TEST(Draw, OffersFromItsOpenerTakeThePlaceOfThoseOfTheLogin) {
  Game game;
  ShopStruct offers;
  game.arrange([&](GameWorld& world) { offers.infos = {offerOf(world, 3)}; });
  game.open(LayerId::BuyCard, std::make_shared<const ShopStruct>(offers));
  EXPECT_EQ(game.all<ShopItemSprite>().size(), 1u);
  EXPECT_TRUE(game.shows("Village inn"));
  EXPECT_TRUE(game.player->shop.shopDiscounts.empty());

  game.open(LayerId::Mail);
  game.open(LayerId::BuyCard);
  EXPECT_EQ(game.all<ShopItemSprite>().size(), 1u) << "the offers stay if the opener passes none";
}

TEST(Draw, AFullBagTakesNoCard) {
  Game game;
  Role& role = game.role();
  for (int64_t uid = 1'000'000; std::ssize(role.cards) <= bagCapacity(role.base); ++uid)
    role.cards[uid] = makeCard(1, 1, 1);
  game.open(LayerId::BuyCard);
  game.tapInRow("Village inn", str("BUY"));
  EXPECT_TRUE(game.shows(str("E_CARD_BAG_FULL")));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
}

TEST(Draw, TheOddsBuildOnlyWhatIsSeen) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    ShopInfo& offer = offerOf(world, 3);
    offer.icon = "../Common/bgmask.png";
    offer.cards.clear();
    for (int32_t id = 1; id <= 40; ++id) offer.cards[id] = id == 10 ? 12.5f : 0.05f;
  });
  game.open(LayerId::BuyCard);
  game.photograph("draw-offers");
  game.tap(100, 590);
  game.photograph("draw-odds");
  EXPECT_EQ(game.all<UICardGuideIcon>().size(), 25u);
  EXPECT_TRUE(game.shows("12.50%"));
  game.stage.drag({320, 200}, {320, 700});
  EXPECT_FALSE(game.shows("12.50%"));
  game.stage.drag({320, 200}, {320, 100});
  game.tap(game.all<UICardGuideIcon>()[20]->picture());
  EXPECT_TRUE(game.all<BuyCardIconPopupLayer>().empty());
  EXPECT_EQ(game.all<CardShowDetailLayer>().size(), 1u);

  std::vector<int32_t> ids{9999, 13, 22, 9998, 11, 1, 10};
  std::ranges::sort(ids, buyCardGuideSortFunction);
  EXPECT_EQ(ids, (std::vector{10, 11, 22, 1, 13, 9998, 9999}));
}

}  // namespace

}  // namespace kelvara
