#include <gtest/gtest.h>

#include "config/Tables.h"
#include "screens/EventHub.h"
#include "screens/shop/SlotShopLayer.h"
#include "server/ShopCatalogue.h"
#include "tests/game/Game.h"
#include "tests/game/Rewards.h"

namespace kelvara {

namespace {

TEST(Slot, TheLightSlowsDownAndPassesEmptyCells) {
  WheelRun run;
  run.start(3);                            // cells 2 and 3 are empty
  std::vector<std::pair<int, int>> moves;  // the next cell, and the ticks until then
  for (int ticks = 1; run.isRunning(); ++ticks) {
    const int from = run.cell();
    run.advance(0.0101f, 0b1111'1111'0011);
    if (run.cell() != from) moves.emplace_back(run.cell(), std::exchange(ticks, 0));
  }
  // clang-format off
  EXPECT_EQ(moves, (decltype(moves){{1, 3}, {3, 6}, {4, 12}, {5, 15}, {6, 18}, {7, 21}, {8, 24},
                                    {9, 27}, {10, 30}, {11, 30}, {0, 30}, {1, 30}, {3, 30}}));
  // clang-format on
}

TEST(Slot, TheResultWaitsForTheWheelUnlessThePlayerLeaves) {
  Game game(Stage::With);
  game.openPage(HubPage::SlotShop);
  game.tap(str("SLOT_GO"));
  game.photograph("slot-outside");
  game.tap(str("SLOT_GO"));
  EXPECT_EQ(game.sent<MessageSlotShopBuy>().size(), 1u);
  EXPECT_FALSE(showsRewards(game));
  EXPECT_TRUE(game.runUntil([&] { return showsRewards(game); }));
  skipRewards(game);
  EXPECT_TRUE(game.shows("20%"));

  game.tap(str("SLOT_GO"));
  game.open(LayerId::Mail);
  EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
  skipRewards(game);
  EXPECT_TRUE(game.role() == game.serverRole());

  game.tap(str("EVENT_HELP"));
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_helpSlot")));
  game.tap(str("BACK"));
  EXPECT_TRUE(game.shows("40%"));
  game.open(LayerId::Mail);
  EXPECT_EQ(game.layer(), LayerId::Mail);
}

TEST(Slot, OpensWhileItsPageIsShown) {
  Game game;
  game.arrange([](GameWorld& world) { world.player.settings.slotShop.starttime = 24 + 13; });
  game.openPage(HubPage::SlotShop);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  game.setTime(1, 13);
  game.stage.run(4);
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));
  EXPECT_TRUE(game.shows(str("SLOT_GO")));
}

TEST(Slot, AWheelThatRestsShowsItsPrizeBeforeAnythingElse) {
  Game game;
  game.openPage(HubPage::SlotShop);
  const auto awaitRest = [&] {
    Point place;
    for (int frames = 0; frames < 20; ++frames) {
      const auto lights = game.sprites("UI/Card/img_hed_light.png");
      ASSERT_FALSE(lights.empty());
      if (std::exchange(place, lights[0]->position()) != place) frames = 0;
      game.stage.frame();
    }
  };
  for (const std::string& way : {TextStrings::getTitle("tlt_shouye"), str("EVENT_HELP")}) {
    game.tap(str("SLOT_GO"));
    awaitRest();
    ASSERT_FALSE(showsRewards(game));
    game.stage.tap(way);
    game.stage.run(0.3f);
    EXPECT_TRUE(showsRewards(game)) << way;
    EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
    skipRewards(game);
  }
}

TEST(Slot, APrizeInsideIsAskedForAndEndsTheVisit) {
  Game game(Stage::With);
  game.settings->set(stored::kSkipAnimations, true);
  game.arrange([](GameWorld& world) { world.player.settings.slotShop.maxmoneycount = 20; });
  game.openPage(HubPage::SlotShop);
  const auto goIn = [&] {
    game.tap(str("SLOT_GO"));
    skipRewards(game);
    game.tap(str("SLOT_ENTER"));
  };
  const auto spinToQuestion = [&] {
    for (int spins = 0; spins < 11; ++spins) {
      game.tap(str("SLOT_GO"));
      if (!showsRewards(game)) return;
      skipRewards(game);
    }
  };
  goIn();
  game.tap(str("SHOP_REFRESH", tables().getVipConfig(3).slotRefresh));
  game.confirm(strf("SLOT_REFRESH_CONFIRM", 50));
  spinToQuestion();
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.tap(str("CANCEL"));
  game.dismiss(str("E_CARD_IN_DECK"));
  EXPECT_FALSE(game.shows(str("CANCEL"))) << "the player has declined, so they aren't asked again";
  spinToQuestion();
  UICommon::leaveGame();
  game.stage.run(1);
  EXPECT_FALSE(game.stage.director().hasEnded())
      << "an open question about a paid prize keeps the game running";
  game.tap(str("CANCEL"));
  game.settle();
  EXPECT_FALSE(game.shows(str("CANCEL"))) << "an answer closes the question";
  game.photograph("slot-inside");
  spinToQuestion();
  const size_t cards = game.role().cards.size();
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.tap(str("CONFIRM"));
  game.dismiss(str("E_CARD_IN_DECK"));
  game.tap(str("CONFIRM"));
  game.settle();
  skipRewards(game);
  EXPECT_EQ(game.role().cards.size(), cards + 1);
  EXPECT_TRUE(game.shows("0%"));

  goIn();
  game.tap(str("SLOT_EXIT"));
  game.confirm(str("SLOT_EXIT_CONFIRM"));
  EXPECT_TRUE(game.shows("0%"));

  goIn();
  spinToQuestion();
  const size_t owned = game.role().cards.size();
  game.server.with([](GameWorld& world) { world.player.settings.slotShop.endtime = 1; });
  game.tap(str("CONFIRM"));
  skipRewards(game);
  EXPECT_EQ(game.role().cards.size(), owned + 1) << "the prize was won before the shop closed";
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(Slot, TurnsWithFewArticlesAndAnnouncesALevel) {
  Game game;
  std::filesystem::create_directory(game.files.path("server"));
  game.files.write("server/Shops.xml", R"(<Shops><Slot endtime="168">
      <Outside><Article><Exp value="1000000"/></Article></Outside>
      <Prizes><Article><Card id="10"/></Article></Prizes></Slot></Shops>)");
  game.files.files->purge();
  game.arrange(openShops);
  game.openPage(HubPage::SlotShop);
  EXPECT_EQ(std::ranges::count(game.texts(), "X ?"), 10) << "one for each empty cell";
  game.tap(str("SLOT_GO"));
  EXPECT_TRUE(game.runUntil([&] { return game.shows(str("LEVEL_UP")); }));
}

TEST(Slot, ClosesWithOneLockBar) {
  Game game;
  game.openPage(HubPage::SlotShop);
  game.arrange([](GameWorld& world) { world.player.settings.slotShop.endtime = 1; });
  for (int i = 0; i < 2; ++i) game.tap(str("SLOT_GO"));
  EXPECT_EQ(std::ranges::count(game.texts(), str("EVENT_DISABLE")), 1);
  EXPECT_TRUE(game.shows(str("EVENT_SLOT_HINT3")));
}

}  // namespace

}  // namespace kelvara
