#include "app/Purchasing.h"
#include "host/DesktopHost.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/scene/StartBattle.h"

// The game sleeps on the device while a new day begins, or while that travels.

namespace kelvara {
namespace {

/// The veteran on his main screen.
struct Evening : Launch {
  Evening() {
    rememberVeteran();
    startToLogin();
    tapEnter();
  }
  void sleep(int64_t seconds = 24 * 3600) {
    stage.director().enterBackground();
    passTime(seconds);
    stage.director().enterForeground();
  }
};

TEST(Midnight, APaymentThatIsReportedThenLeavesWhatWasBegun) {
  Evening game;
  const Installed<Host, DesktopHost> desktop(game.files.path("key"));
  readyForBattle(game, BattleType::Story);
  startBattle(BattleType::Story);
  game.settle();
  game.sleep();
  Purchasing::purchase(*ProductManager::instance().getProduct("ruby60"));
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 60, 60));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(Midnight, AChangedDeckIsSavedBeforeTheNewDayBegins) {
  constexpr void (*kWays[])(Evening&) = {[](Evening& game) { game.tap("Shop"); },
                                         [](Evening& game) {
                                           game.stage.drag({269, 865}, {269, 400});  // more energy
                                           game.settle();
                                           game.tap(str("CONFIRM"));
                                           game.dismiss(str("E_AFK"));
                                         }};
  for (const auto leave : kWays) {
    Evening game;
    game.open(LayerId::EditPlayerDeck);
    game.stage.drag({128, 575}, {512, 385});  // the first card to the last place
    game.settle();
    game.sleep();
    leave(game);
    EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101);
    game.open(LayerId::Main);
    game.dismiss(str("E_AFK"));
    game.awaitGameScene();
    EXPECT_EQ(game.layer(), LayerId::Update);
  }
}

TEST(Midnight, AChangedDefenceCanStillBeSaved) {
  Evening game;
  game.server.with([](GameWorld& world) { world.role().decks.defensiveDeck = {}; });
  game.open(LayerId::Compete);
  game.tap(str("DEFENSIVE_DECK"));
  game.tap(str("LOAD_DECK"));
  game.tap(str("E_DECK_DEFAULT_NAME", 1));
  game.sleep();
  game.stage.run(1);
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  EXPECT_FALSE(game.serverRole().decks.defensiveDeck.isEmpty());
}

TEST(Midnight, InAnotherTimeZoneTheServerIsAskedForItsTime) {
  const auto moveTo = [](const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
  };
  moveTo("CET-1");
  Evening game;
  game.sleep(60);
  game.open(LayerId::Mail);
  EXPECT_EQ(game.layer(), LayerId::Mail);
  game.server.with([](GameWorld& world) { world.time = world.now(); });
  const int hour = DateTime::now().hour;
  moveTo("EST5");
  game.sleep(60);
  game.open(LayerId::Menu);
  game.open(LayerId::Main);
  game.dismiss(str("E_AFK"));
  game.awaitGameScene();
  game.closeNews();
  game.tapEnter();
  EXPECT_EQ(DateTime::now().hour, hour);
  moveTo("UTC0");
}

}  // namespace
}  // namespace kelvara
