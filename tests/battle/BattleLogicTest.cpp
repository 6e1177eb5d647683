#include "battle/BattleLogic.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {
namespace {

TEST(BattleLogic, TwoCardsFightUntilOneFalls) {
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

TEST(BattleLogic, AStrategyIsArmedCountsDownAndFires) {
  TestBattle battle({.down = {{.attack = 0}},
                     .up = {{.attack = 0}},
                     .downStrategy = {.type = 1, .value = 30, .cooldown = 2, .rarity = 1}});
  battle.playTo(12);
  // Armed in turn 1, ready in turn 5, armed again in turn 7.
  EXPECT_EQ(battle->getPlayerDown()->strategyUseTurns, (std::vector{5, 11}));
  EXPECT_EQ(battle.up().getHP(), 940);
}

TEST(BattleLogic, TheTurnLimitIsALossUnlessThePlayersSayOtherwise) {
  TestBattle battle({.down = {{.attack = 0}}, .up = {{.attack = 0}}});
  battle->setMaxTurn(181);  // refused
  battle->setMaxTurn(3);
  battle.finish();
  EXPECT_TRUE(battle->isTimeOver());
  EXPECT_FALSE(battle->isPlayerDownWin());
  EXPECT_EQ(battle->getCurrentTurn(), 3);
}

TEST(BattlePlayer, ChoosersTakeTheirRolls) {
  struct Case {
    const char* what;
    std::function<CardList(BattlePlayer&, BattleCard*)> choose;
    int32_t rolls;
    const char* chosen;  // ids
  };
  const Case cases[] = {
      {"two random ones, in field order",
       [](auto& side, auto*) { return side.chooseCardsInField(2, nullptr); }, 2, "1 2"},
      {"the whole field", [](auto& side, auto*) { return side.chooseCardsInField(3, nullptr); }, 0,
       "1 2 3"},
      {"all but one", [](auto& side, auto* card) { return side.chooseCardsInField(3, card); }, 2,
       "2 3"},
      {"a single candidate",
       [](auto& side, auto*) { return side.chooseCardsHpNotFull(5, nullptr); }, 1, "2"},
      {"none", [](auto& side, auto*) { return side.chooseCardsAfflicted(5); }, 0, ""},
      {"one of the field", [](auto& side, auto*) { return side.chooseOneCardInField(); }, 1, "2"},
      {"one of an empty hand", [](auto& side, auto*) { return side.chooseOneCardInHand(); }, 1, ""},
      {"one of an empty tomb", [](auto& side, auto*) { return side.chooseOneCardInDied(); }, 0, ""},
      {"one of two neighbours", [](auto& side, auto*) { return side.chooseOneNeighborCard(1); }, 1,
       "1"},
      {"the only neighbour", [](auto& side, auto*) { return side.chooseOneNeighborCard(0); }, 0,
       "2"},
      {"opposite with neighbours",
       [](auto&, auto* card) {
         return card->owner->getEnemyPlayer()->chooseOppositeOrRandomCards(3, 0, card);
       },
       0, "101 102"},
      {"the longer row",
       [](auto& side, auto* card) { return side.chooseCardsMoreContinuousSideInFiled(card); }, 0,
       "1 2 3"},
  };
  for (const Case& one : cases) {
    TestBattle battle({.down = {{}, {}, {}}, .up = {{}, {}}, .rolls = {7, 4}});
    battle.down(1).receiveDamage(1);
    std::string ids;
    for (const BattleCard* card : one.choose(*battle->getPlayerDown(), &battle.down()))
      ids += (ids.empty() ? "" : " ") + std::to_string(card->id);
    EXPECT_EQ(ids, one.chosen) << one.what;
    EXPECT_EQ(battle->getRollsDrawn(), one.rolls) << one.what;
  }
}

}  // namespace
}  // namespace kelvara
