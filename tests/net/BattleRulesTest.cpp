#include <gmock/gmock.h>

#include "base/Files.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "config/ExpeditionManager.h"
#include "net/BattleRules.h"
#include "server/GameWorld.h"

namespace kelvara {
namespace {

std::vector<int32_t> idsOf(const BattlePlayerInfo& side) {
  std::vector<int32_t> ids;
  for (const Card& card : side.cards) ids.push_back(card.id);
  return ids;
}

struct BattleRules : testing::Test {
  BattleRules() {
    files->setResourcePath(PROJECT_DIR "/sample/data");
    role = GameWorld().role();  // which loads the tables
  }
  Installed<Files> files;
  Installed<ConfigManager> tables;
  Role role;  // owns card n under the id 100 + n
};

TEST_F(BattleRules, TheLocalSideLeavesOutWhatIsNotOwned) {
  role.decks.current = 1;
  role.decks.decks[1] = {.strategy = 999, .strategyStartTurn = 4, .cards = {105, 0, 999, 102}};
  const BattlePlayerInfo side = planBattle({}, role).playerInfoDown;
  EXPECT_THAT(idsOf(side), testing::ElementsAre(5, 2));
  EXPECT_EQ(side.strategy, Strategy());
  EXPECT_EQ(side.strategyStartTurn, 4);

  role.decks.current = 40;
  EXPECT_TRUE(planBattle({}, role).playerInfoDown.cards.empty());
}

TEST_F(BattleRules, TheArenasChangeTheHpOfTheSides) {
  const auto hpOf = [](const BattleReplay& plan) {
    return std::pair(plan.playerInfoDown.hp, plan.playerInfoUp.hp);
  };
  const BattleSetup setup{.opponent = {.hp = 999}};
  const auto arena = [&](int32_t word) {
    return hpOf(planBattle(MessageCompeteStart{}, {.adjustment = word, .setup = setup}, role));
  };
  const auto entire = [&](int32_t word) {
    return hpOf(planBattle(MessageEntireCompeteStart{}, {.mode = word, .setup = setup}, role));
  };
  Installed<CommonConfig> numbers;
  numbers->EntireHP = 150;
  EXPECT_EQ(arena(0), std::pair(role.base.hp, 1198));
  EXPECT_EQ(arena(1), std::pair(999'999, 999'999));
  EXPECT_EQ(entire(1), std::pair(role.base.hp, 1498));
  EXPECT_EQ(entire(8), std::pair(9'999'999, 9'999'999));
}

TEST_F(BattleRules, AnExpeditionCardFightsWithItsWounds) {
  role.expedition.decks[1].cards = {102};
  role.expedition.woundedCards = {{.id = 2, .attack = 5, .hp = 7}};
  const int32_t level = ExpeditionManager::instance().getBattleFieldInfo(1)->levels.front();
  BattleLogic battle;
  startEngine(battle, planBattle(MessageExpeditionStart{}, {.level = level}, role));
  EXPECT_EQ(battle.getPlayerDown()->ownCards.front()->getHP(), 7);
  EXPECT_TRUE(
      planBattle(MessageExpeditionStart{}, {.level = -5}, role).playerInfoDown.cards.empty());
}

TEST_F(BattleRules, ALimitCountsRoundsAndAFailedConditionSpoilsOnlyAVictory) {
  const auto play = [&](int32_t limitTurn, VictoryCondition condition) {
    BattleReplay plan = planBattle({.opponent = {.hp = 100, .cards = {makeCard(1, 1, 1)}}}, role);
    plan.boss = {7, 50'000, 50'000, limitTurn};  // there is no card at position 7
    plan.specialInfo.victoryConditions = {condition};
    BattleLogic battle;
    startEngine(battle, plan);
    runToEnd(battle);
    return std::pair(resultOf(battle), battle.isTimeOver() ? battle.getCurrentTurn() : 0);
  };
  const VictoryCondition easy{true, VictoryCondition::RoundsAtMost, 40},
      hopeless{true, VictoryCondition::RoundsAtMost, 1};
  EXPECT_EQ(play(0, easy), std::pair(BattleOutcome::Won, 0));
  EXPECT_EQ(play(0, hopeless), std::pair(BattleOutcome::WonWithFailedCondition, 0));
  EXPECT_EQ(play(1, hopeless), std::pair(BattleOutcome::Lost, 2));
}

TEST_F(BattleRules, ABattleThatHasUsedUpItsStepsIsLost) {
  BattleLogic battle;
  startEngine(battle, planBattle({.opponent = {.hp = 100}}, role));
  runToEnd(battle, kMostBattleSteps - 2);
  EXPECT_FALSE(battle.isBattleEnd());
  EXPECT_EQ(resultOf(battle), BattleOutcome::Lost);
}

}  // namespace
}  // namespace kelvara
