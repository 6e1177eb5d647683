#include "app/Purchasing.h"
#include "host/DesktopHost.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/scene/StartBattle.h"

// The game sleeps on the device while a new day begins.

namespace kelvara {
namespace {

/// The veteran on his main screen.
struct Evening : Launch {
  Evening() {
    rememberVeteran();
    startToLogin();
    tapEnter();
  }
  void sleep() {
    stage.director().enterBackground();
    passTime(24 * 3600);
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

}  // namespace
}  // namespace kelvara
