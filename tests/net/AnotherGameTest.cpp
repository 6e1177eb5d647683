#include <gmock/gmock.h>

#include "config/ConfigManager.h"
#include "server/GameWorld.h"
#include "tests/config/TestFiles.h"

// The local server beside the tables of a game other than the sample.

namespace kelvara {
namespace {

using testing::ElementsAre;

TEST(AnotherGame, ItsNewPlayerHasADeckThatMayFight) {
  const TestFiles files;
  const Installed<ConfigManager> tables(
      ConfigTables{.cards = {{.id = 70, .cost = 11},
                             {.id = 71, .cost = 9},
                             {.id = 72, .cost = 1, .type = CardConfig::Gold},
                             {.id = 73, .cost = 10},
                             {.id = 74, .cost = 8},
                             {.id = 75, .cost = 1}},
                   .roleLevels = {{.cost = 20}}});
  const Role player = GameWorld().newcomer;
  std::vector<int32_t> fielded;
  for (const int64_t uid : player.decks.decks[0].cards) fielded.push_back(player.getCard(uid).id);
  EXPECT_THAT(fielded, ElementsAre(71, 73, 75));
  EXPECT_TRUE(player.guideCards.contains(player.base.headIcon));
}

}  // namespace
}  // namespace kelvara
