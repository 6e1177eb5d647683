#include "config/CommonConfig.h"
#include "screens/modes/ConquestLayer.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

/// The banners' x positions in their list, from the top.
std::vector<float> banners(Game& game) {
  std::vector<float> places;
  for (const Node* entry : game.all<CellList>().at(0)->container()->children())
    places.push_back(entry->position().x);
  return places;
}

TEST(Conquest, AModeOpensAtItsLevel) {
  Game game(Stage::With);
  const int32_t level = game.role().base.level;
  Installed<CommonConfig> common(CommonConfig::instance());
  common->OpenDailyrank = level + 1;
  game.open(LayerId::Conquest);
  game.photograph("conquest");
  game.tap(320, 280);
  game.dismiss(strf("LEVEL_OPEN_TIP", level + 1));
  EXPECT_EQ(game.layer(), LayerId::Conquest);

  common->OpenDailyrank = level;
  game.tap(320, 280);
  EXPECT_EQ(game.layer(), LayerId::Compete);
}

TEST(Conquest, EachBannerLeadsToItsModeAndBack) {
  Game game;
  game.open(LayerId::Conquest);
  for (size_t row = 0; const int mode : {5, 85, 55, 100, 112, 103, 107}) {
    CellList* list = game.all<CellList>().at(0);
    const Node* banner = list->container()->children().at(row++);
    list->setContentOffset({0, 285 - banner->position().y});
    game.tap(banner);
    EXPECT_EQ(game.layer(), mode);
    game.tap(str("BACK"));
    ASSERT_EQ(game.layer(), LayerId::Conquest) << mode;
  }
}

TEST(Conquest, RestrictedBeginnersSeeThreeModes) {
  for (const auto& [restricted, level, modes] : {std::tuple{1, 20, 3u}, {1, 21, 7u}, {0, 1, 7u}}) {
    Game game;
    game.player->login.restrictedMode = restricted;
    game.role().base.level = level;
    game.open(LayerId::Conquest);
    EXPECT_EQ(banners(game).size(), modes) << level;
    const CellList* list = game.all<CellList>().at(0);
    const float height = modes == 3 ? 570 : 1260;
    EXPECT_EQ(list->contentSize().height, height) << "no room is left for the others";
    EXPECT_EQ(list->container()->children().at(0)->position().y, height - 90);
  }
}

TEST(Conquest, TheLowestBannerLeavesFirstAndTheListComesBackAtItsTop) {
  Game game;
  game.open(LayerId::Conquest);
  game.all<ConquestLayer>().at(0)->setAnimatePosition(0.25f);
  EXPECT_THAT(banners(game), ElementsAre(307, 307, 307, 307, 395.5f, 515.5f, 635.5f));

  game.stage.drag({320, 200}, {320, 700});
  game.settle();
  EXPECT_EQ(game.layer(), LayerId::Conquest);
  game.open(LayerId::Mail);
  game.open(LayerId::Conquest);
  EXPECT_THAT(banners(game), testing::Each(307));
  EXPECT_EQ(game.all<CellList>().at(0)->contentOffset().y, 570 - 1260);
}

}  // namespace
}  // namespace kelvara
