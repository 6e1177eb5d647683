#include "config/SmashRog.h"
#include "net/messages/SmashRogMessages.h"
#include "server/Rivals.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

TEST(ClimbRanking, ShowsTheFurthestFloorAndIsAskedForAgainAfterItsRules) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    world.role().smash.progress = 137;
    world.role().rog.progress = 92;
  });
  const struct {
    int ranking, rules, back;
    const char* floor;
    std::string description;
  } cases[] = {{105, 106, 103, "137", SmashManager::instance().config->desc},
               {114, 115, 112, "92", RogManager::instance().config->desc}};
  for (const auto& each : cases) {
    game.open(each.ranking);
    EXPECT_THAT(game.texts(), testing::IsSupersetOf({game.role().base.name, rival(1).name,
                                                     str("SMASH_PROGRESS") + each.floor}));
    game.photograph("climb-ranking");
    game.tap(str("RULE"));
    EXPECT_EQ(game.layer(), each.rules);
    EXPECT_TRUE(game.shows(each.description));
    EXPECT_TRUE(game.shows(str("SMASH_FLOOR2", 5)));
    game.photograph("climb-rules");
    game.tap(str("BACK"));
    EXPECT_EQ(game.layer(), each.ranking);
    game.tap(str("BACK"));
    EXPECT_EQ(game.layer(), each.back);
  }
  EXPECT_EQ(game.sent<MessageSmashRank>().size(), 2u);
  EXPECT_EQ(game.sent<MessageRogRank>().size(), 2u);
}

TEST(ClimbRanking, CentresRulesOfOneLine) {
  constexpr const char* kRules = "Climb!";
  Game game;
  Installed<SmashManager> event(SmashManager::instance());
  event->config->desc = kRules;
  game.open(LayerId::SmashRankRule);
  const Rect line = game.stage.find(kRules)->worldBox();
  EXPECT_NEAR(line.x + line.width / 2, 320, 15);
}

TEST(ClimbRanking, FramesTheHeadFromVipLevel16) {
  Game game;
  std::vector<size_t> frames;
  for (const int32_t vipLevel : {15, 16}) {
    game.arrange([vipLevel](GameWorld& world) {
      world.role().rog.progress = 92;
      world.base().vipLevel = vipLevel;
    });
    game.open(LayerId::RogRank);
    frames.push_back(game.sprites("UI/Card/img_hedBd5.png").size());
    game.open(LayerId::Mail);
  }
  EXPECT_EQ(frames[1], frames[0] + 1);
}

}  // namespace
}  // namespace kelvara
