// Whole battles, event for event. The short ones were worked out by hand.

#include <filesystem>
#include <fstream>
#include <sstream>

#include "tests/battle/BattleFixture.h"
#include "tools/battle/BattleProgram.h"

namespace kelvara {
namespace {

TEST(GoldenBattles, TwoCardsFightUntilOneFalls) {
  TestBattle battle({.downDeck = {{.attack = 300}}, .upDeck = {{.attack = 200, .hp = 500}}});
  battle.finish();
  EXPECT_EQ(battle.log(),
            R"({"step":1,"turn":1,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":6,"turn":2,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":11,"turn":3,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":15,"turn":3,"type":0,"card":"d:11:11:2:0:300:1000","targets":[],"player":null,"value":-1}
{"step":19,"turn":4,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":23,"turn":4,"type":11,"card":"u:111:111:2:0:200:500","targets":["d:11:11:2:0:300:1000"],"player":null,"value":-1}
{"step":27,"turn":5,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":31,"turn":5,"type":11,"card":"d:11:11:2:0:300:800","targets":["u:111:111:2:0:200:500"],"player":null,"value":-1}
{"step":35,"turn":6,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":39,"turn":6,"type":11,"card":"u:111:111:2:0:200:200","targets":["d:11:11:2:0:300:800"],"player":null,"value":-1}
{"step":43,"turn":7,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":47,"turn":7,"type":11,"card":"d:11:11:2:0:300:600","targets":["u:111:111:2:0:200:200"],"player":null,"value":-1}
{"step":48,"turn":7,"type":14,"card":"u:111:111:3:-1:200:-100","targets":[],"player":null,"value":-1}
{"end":true,"steps":51,"turn":7,"downwin":true,"condition":true,"timeover":false,"playerdied":false,"downhp":10000,"uphp":9700,"rolls":0,"strategyturns":[]}
)");
}

TEST(GoldenBattles, AGuardedCardStrikesBackInDeathAndIsRevived) {
  const TestSkill dart{
      .type = 1, .values = {100, 50, 0, 100}, .nameEffect = "Dart", .summon = true};
  const TestSkill guard{200, {50, 60}}, revenge{204, {100, 50, 2}}, revival{202, {50}};
  TestBattle battle({.up = {{.attack = 200, .hp = 500, .skills = {guard, revenge, revival}}},
                     .downDeck = {{.attack = 300, .skills = {dart}}},
                     .rolls = {70, 60, 10, 61, 100, 50}});
  battle->setMaxTurn(5);
  battle.finish();
  EXPECT_EQ(battle.log(),
            R"({"step":1,"turn":1,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":6,"turn":2,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":10,"turn":2,"type":0,"card":"u:101:0:2:0:200:500","targets":[],"player":null,"value":-1}
{"step":14,"turn":3,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":16,"turn":3,"type":136,"card":null,"targets":["d:11:11:2:0:300:1000"],"player":null,"value":10110}
{"step":16,"turn":3,"type":16,"card":"d:11:11:2:0:300:1000","targets":["u:101:0:2:0:200:500"],"player":null,"value":-1}
{"step":19,"turn":3,"type":11,"card":"d:11:11:2:0:300:1000","targets":["u:101:0:2:0:200:250"],"player":null,"value":-1}
{"step":19,"turn":3,"type":28,"card":"u:101:0:2:0:200:250","targets":["u:101:0:2:0:200:250"],"player":null,"value":-1}
{"step":20,"turn":3,"type":12,"card":null,"targets":["u:101:0:2:0:200:100"],"player":null,"value":-1}
{"step":21,"turn":3,"type":11,"card":"u:101:0:2:0:200:100","targets":["d:11:11:2:0:300:1000"],"player":null,"value":-1}
{"step":25,"turn":4,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":29,"turn":4,"type":11,"card":"u:101:0:2:0:200:100","targets":["d:11:11:2:0:300:900"],"player":null,"value":-1}
{"step":33,"turn":5,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":37,"turn":5,"type":11,"card":"d:11:11:2:0:300:700","targets":["u:101:0:2:0:200:100"],"player":null,"value":-1}
{"step":38,"turn":5,"type":11,"card":"u:101:0:3:-1:200:-200","targets":["d:11:11:2:0:300:700"],"player":null,"value":-1}
{"step":39,"turn":5,"type":14,"card":"u:101:0:3:-1:200:-200","targets":[],"player":null,"value":-1}
{"step":40,"turn":5,"type":27,"card":null,"targets":["u:101:0:3:-1:200:-200"],"player":null,"value":-1}
{"step":41,"turn":5,"type":14,"card":"u:101:0:1:-1:200:500","targets":[],"player":null,"value":-1}
{"end":true,"steps":44,"turn":5,"downwin":false,"condition":false,"timeover":true,"playerdied":false,"downhp":9800,"uphp":10000,"rolls":6,"strategyturns":[]}
)");
}

TEST(GoldenBattles, AConjuredCardMeetsTheAuraAndAStrategyFires) {
  const TestSkill aura{300, {20, 0, 0}}, conjure{94, {100, 50, 1, 0, 11, 0}};
  TestBattle battle({.down = {{.skills = {aura, conjure}}},
                     .up = {{.attack = 10, .hp = 400}},
                     .cards = {{50, {.attack = 30, .hp = 40}}},
                     .downStrategy = {.type = 1, .value = 150, .rarity = 2}});
  battle.finish();
  EXPECT_EQ(
      battle.log(),
      R"({"step":1,"turn":0,"type":23,"card":null,"targets":["d:1:0:2:0:100:1000"],"player":null,"value":-1}
{"step":2,"turn":1,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":4,"turn":1,"type":6,"card":null,"targets":[],"player":null,"value":-1}
{"step":5,"turn":1,"type":1000,"card":"d:1:0:2:0:120:1000","targets":["d:50:0:2:1:30:40"],"player":null,"value":-1}
{"step":6,"turn":1,"type":13,"card":null,"targets":[],"player":null,"value":-1}
{"step":6,"turn":1,"type":23,"card":null,"targets":["d:50:0:2:1:30:40"],"player":null,"value":-1}
{"step":6,"turn":1,"type":11,"card":"d:1:0:2:0:120:1000","targets":["u:101:0:2:0:10:400"],"player":null,"value":-1}
{"step":9,"turn":1,"type":0,"card":"d:50:0:2:1:50:40","targets":[],"player":null,"value":-1}
{"step":13,"turn":2,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":17,"turn":2,"type":11,"card":"u:101:0:2:0:10:280","targets":["d:1:0:2:0:120:1000"],"player":null,"value":-1}
{"step":21,"turn":3,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":24,"turn":3,"type":4,"card":null,"targets":[],"player":null,"value":-1}
{"step":24,"turn":3,"type":17,"card":null,"targets":["u:101:0:2:0:10:280"],"player":null,"value":-1}
{"step":26,"turn":3,"type":11,"card":"d:1:0:2:0:120:990","targets":["u:101:0:2:0:10:130"],"player":null,"value":-1}
{"step":29,"turn":3,"type":0,"card":"d:50:0:2:1:50:40","targets":[],"player":null,"value":-1}
{"step":33,"turn":4,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":37,"turn":4,"type":11,"card":"u:101:0:2:0:10:10","targets":["d:1:0:2:0:120:990"],"player":null,"value":-1}
{"step":41,"turn":5,"type":5,"card":null,"targets":[],"player":null,"value":-1}
{"step":43,"turn":5,"type":6,"card":null,"targets":[],"player":null,"value":-1}
{"step":45,"turn":5,"type":11,"card":"d:1:0:2:0:120:980","targets":["u:101:0:2:0:10:10"],"player":null,"value":-1}
{"step":46,"turn":5,"type":14,"card":"u:101:0:3:-1:10:-110","targets":[],"player":null,"value":-1}
{"step":49,"turn":5,"type":0,"card":"d:50:0:2:1:50:40","targets":[],"player":null,"value":-1}
{"end":true,"steps":52,"turn":5,"downwin":true,"condition":true,"timeover":false,"playerdied":false,"downhp":10000,"uphp":9850,"rolls":1,"strategyturns":[3]}
)");
}

// Between them, the battles in golden/ use all strategies and all but one kind of skill. Nothing in
// that folder ever changes: if a log differs, players' stored replays end differently too.
TEST(GoldenBattles, TheLongOnesRunAsTheyAlwaysDid) {
  const std::string folder = PROJECT_DIR "/tests/battle/golden";
  int battles = 0;
  for (std::filesystem::path setup : std::filesystem::directory_iterator(folder)) {
    if (setup.extension() != ".json") continue;
    ++battles;
    SCOPED_TRACE(setup.filename());
    const std::string arguments[] = {"--json", "--data", folder, setup};
    std::stringstream played;
    ASSERT_EQ(battleProgram(arguments, played, std::cerr), 0);
    std::ifstream golden(setup.replace_extension(".log"));
    for (std::string is, was;
         std::getline(played, is).good() + std::getline(golden, was).good() > 0;)
      ASSERT_EQ(is, was);
  }
  EXPECT_GT(battles, 0);
}

}  // namespace
}  // namespace kelvara
