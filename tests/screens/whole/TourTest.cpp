#include "app/UpdateManager.h"
#include "tests/game/Agreement.h"
#include "tests/game/Tour.h"
#include "tests/screens/battle/Battles.h"

namespace kelvara {
namespace {

constexpr float kSlidesIn = 2;  // seconds until the slowest opening animation has ended

Census censusAt(Game& game, const Stop& stop) {
  visit(game, stop);
  game.stage.run(kSlidesIn);
  return censusOfScreen(game);
}

/// Whether the screen's content is random.
bool changesByChance(int layer) {
  return layer == LayerId::Battle || layer == LayerId::BuyCardDetail;
}

void leave(Game& game) {
  if (game.layer() == LayerId::Battle) finishBattle(game);
  if (game.shows(str("SKIP_ANIM"))) game.tap(str("SKIP_ANIM"));  // a rare card has a long animation
  game.open(LayerId::Menu);
  EXPECT_EQ(game.layer(), LayerId::Menu);
}

/// Each test visits a sixth of the stops, so that several processes share the tour.
constexpr size_t kLegs = 6;
class Tour : public testing::TestWithParam<size_t> {};

TEST_P(Tour, EveryScreenIsTheSameAtItsSecondVisit) {
  Game game(Stage::With);
  Installed<UpdateManager> updates;  // the rankings name its servers
  game.web->get(game.server.url() + UpdateFileList::path,
                [&](const std::string& list) { updates->loadServer(list); });
  game.settle();
  ASSERT_FALSE(updates->servers().empty());
  readyForTour(game);
  const std::vector<Stop> stops = tourStops();
  for (size_t k = GetParam(); k < stops.size(); k += kLegs) {
    const Stop& stop = stops[k];
    SCOPED_TRACE(stop.name);
    const Census first = censusAt(game, stop);
    // `GuildOpen` shows nothing itself: it passes members on to their guild.
    EXPECT_EQ(game.layer(), stop.layer == LayerId::GuildOpen ? LayerId::Guild : stop.layer);
    EXPECT_TRUE(game.all<UIMessage>().empty()) << testing::PrintToString(game.texts());
    game.photograph("tour-" + stop.name);
    leave(game);
    const Census second = censusAt(game, stop);
    if (!changesByChance(stop.layer)) {
      EXPECT_EQ(second, first);
    }
    leave(game);
    ASSERT_THAT(disagreements(game), testing::IsEmpty());
  }
}

INSTANTIATE_TEST_SUITE_P(Legs, Tour, testing::Range<size_t>(0, kLegs));

}  // namespace
}  // namespace kelvara
