#include "battle/BattleLogic.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {
namespace {

const TestCard kIdle{.attack = 0};

std::string outcome(TestBattle& battle) {
  return fmt::format("{} in turn {}{}{}{}", battle->isPlayerDownWin() ? "won" : "lost",
                     battle->getCurrentTurn(), battle->isTimeOver() ? ", time over" : "",
                     battle->isPlayerDied() ? ", a player died" : "",
                     battle->isPlayerConditionSuccess() ? ", conditions met" : "");
}

TEST(BattleLogic, LaterEndRulesOverrideEarlierOnes) {
  const auto limit = [](int32_t turns) { return [=](BattleInputs& s) { s.maxTurn = turns; }; };
  const TestCard lastBlow{.attack = 1000, .skills = {{204, {100, 100, 2}}}};
  const std::pair<TestSetup, const char*> cases[] = {
      {{.down = {kIdle}, .up = {kIdle}, .adjust = limit(3)}, "lost in turn 3, time over"},
      {{.down = {kIdle}, .up = {kIdle}, .adjust = limit(181)}, "lost in turn 80, time over"},
      {{.down = {kIdle}, .adjust = limit(0)}, "won in turn 1, time over, conditions met"},
      {{.up = {kIdle}}, "lost in turn 1"},
      // Without cards on either side, the one whose turn it is wins.
      {{.down = {lastBlow}, .up = {lastBlow}}, "won in turn 1, conditions met"},
      {{.down = {{.attack = 100, .hp = 1, .skills = {{204, {100, 5000, 2}}}}}, .up = {{}}},
       "lost in turn 2"},
      {{.down = {kIdle, {}}, .up = {kIdle}, .hp = 200},
       "won in turn 3, a player died, conditions met"},
      {{.down = {kIdle}, .up = {kIdle, {}}, .hp = 200}, "lost in turn 4, a player died"},
      {{.hp = 0}, "lost in turn 1"},  // a player without HP loses, even if the enemy has no cards
      {{.down = {{.attack = 500}},
        .up = {kIdle},
        .adjust =
            [](BattleInputs& s) {
              s.specialInfo.victoryConditions = {
                  {.type = VictoryCondition::EnemyCardsGone},
                  {.type = VictoryCondition::RoundsAtMost, .value = 1}};
            }},
       "won in turn 3"},
  };
  for (const auto& [setup, expected] : cases) {
    TestBattle battle(setup);
    battle.finish();
    EXPECT_EQ(outcome(battle), expected);
  }
}

TEST(BattleLogic, TheBossKeepsWhatIsLeftOfItsHpInAReplayToo) {
  const TestSetup setup{
      .down = {{.attack = 300}}, .upDeck = {kIdle}, .adjust = [](BattleInputs& setup) {
        auto& cards = setup.playerInfoUp.cards;
        cards.insert(cards.begin(), Card{});  // an empty slot has its position too
        setup.boss = {.position = 1, .hp = 5000, .cardHp = 8000, .limitTurn = 4};
      }};
  TestBattle battle(setup);
  battle.finish();  // the boss is on the field from turn 4 on
  EXPECT_EQ(battle->getPlayerUp()->ownCards.front()->getMaxHP(), 8000);
  EXPECT_EQ(battle->getBossHp(), 4400);
  EXPECT_EQ(battle->getBossPos(), 1);

  const BattleReplay replay = battle.replay();
  TestBattle again(setup, &replay);
  again.finish();
  EXPECT_EQ(again.log(), battle.log());
}

TEST(BattleLogic, ExpeditionCardsComeAsTheLastBattleLeftThem) {
  TestBattle battle({.up = {kIdle}, .downDeck = {{}}, .adjust = [](BattleInputs& setup) {
                       setup.build = "expedition";
                       setup.playerInfoDown.cards[0].attack = 77.9f;
                       setup.playerInfoDown.cards[0].hp = 250;
                     }});
  battle.playTo(4);
  const BattleCard& card = *battle->getPlayerDown()->fieldCards.front();
  EXPECT_EQ(battle.up().getHP(), 923);
  EXPECT_EQ(card.getHP(), 250);
  EXPECT_EQ(card.getMaxHP(), 1000);
}

TEST(BattleLogic, AStrategyFiresWhenItIsReadyAndAllowed) {
  const auto replay = [](std::vector<int32_t> turns) {
    return [=](BattleInputs& setup) {
      setup.live = false;
      setup.turnsOfStrategy = turns;
    };
  };
  const std::pair<std::function<void(BattleInputs&)>, std::vector<int32_t>> cases[] = {
      {{}, {5, 11}},  // armed in turn 1, ready in turn 5, armed again in turn 7
      {[](BattleInputs& setup) { setup.playerInfoDown.strategyStartTurn = 5; }, {9, 15}},
      {replay({7, 15}), {7, 15}},
      {replay({3, 7}), {}},  // a turn that was missed blocks the later ones
      {replay({}), {}},
  };
  for (const auto& [adjust, turns] : cases) {
    TestBattle battle({.down = {kIdle},
                       .up = {kIdle},
                       .downStrategy = {.type = 1, .value = 30, .cooldown = 2},
                       .adjust = adjust});
    battle.playTo(16);
    EXPECT_EQ(battle.replay().turnsOfStrategy, turns);
    EXPECT_EQ(battle.up().getHP(), 1000 - 30 * std::ssize(turns));
  }
}

TEST(BattleLogic, SomeBattlesNeverEnd) {
  const TestCard answers{.attack = 0, .skills = {{347, {100, 7}}, {348, {100, 7}}}};
  TestBattle battle({.down = {answers}, .up = {answers}, .skills = {{7, {1, {0, 0, 0, 100}}}}});
  for (int steps = 0; steps < 2000; ++steps) ASSERT_FALSE(battle.step());
  EXPECT_EQ(battle->getCurrentTurn(), 1);
}

TEST(BattleLogic, AurasThatLendEachOtherDoNotFillTheMemory) {
  const TestCard copier{.attack = 0, .skills = {{.type = 311, .values = {100}, .summon = true}}};
  TestBattle battle({.up = {kIdle}, .downDeck = {copier, copier, copier, copier, copier}});
  battle.finish();
  EXPECT_TRUE(battle->isTimeOver());
  EXPECT_LT(battle->getPlayerDown()->ownCards[4]->getSkills().size(), 2000);
}

TEST(Numbers, SharesAreTakenInSinglePrecision) {
  EXPECT_EQ(share(13, 900), 116);   // 117 in whole numbers and in double precision
  EXPECT_EQ(share(105, 100), 104);  // 105 in whole numbers
  EXPECT_EQ(share(29, 100), 29);    // 28 in double precision
  EXPECT_EQ(share(INT32_MAX, 1000), INT32_MAX);
  EXPECT_EQ(share(INT32_MAX, -1000), INT32_MIN);
}

}  // namespace
}  // namespace kelvara
