#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Clock.h"
#include "config/ConfigManager.h"
#include "config/ExpeditionManager.h"
#include "config/TowerInfo.h"
#include "model/Role.h"

namespace kelvara {
namespace {

constexpr char kExpedition[] = R"(<R>
  <ExpeditionLevels starttime="10" costpp="2" eventdesc="far">
    <RecoverPrice><Recover price="10"/><Recover price="20"/></RecoverPrice>
    <BattleField bfid="4" AI="6" country1="2" country3="0"><BattleId id="1"/><BattleId id="9"/>
      <BattleId id="2"/><BattleId id="3"/></BattleField>
    <BattleField bfid="5"/><BattleField bfid="6"/><BattleField bfid="7"><BattleId id="2"/></BattleField>
    <BattleField bfid="8"><BattleId id="3"/></BattleField>
    <Level id="1" star="1" name="first"/><Level id="2" star="2"/><Level id="3" star="3"/>
    <Level id="1" star="9"/>
  </ExpeditionLevels>
  <SpecialReward>
    <RankRewardTemplate starttime="2024-01-01" endtime="2024-02-01"><PtsReward pts="1"/></RankRewardTemplate>
    <RankRewardTemplate starttime="2024-05-01" endtime="2024-06-01"><PtsReward pts="2"/></RankRewardTemplate>
  </SpecialReward></R>)";

TEST(Expedition, CountsTheStarsOfItsBattlefields) {
  TestFiles files{{{"expedition", kExpedition}}};
  ExpeditionManager expedition;
  ASSERT_TRUE(expedition.Load("expedition"));
  EXPECT_EQ(expedition.starttime, 10);
  EXPECT_EQ(expedition.endtime, 0) << "the default end applies only without a file";
  EXPECT_EQ(expedition.recoverPrices, (std::vector{10, 20}));
  EXPECT_EQ(expedition.getLevelInfo(1)->name, "first");
  EXPECT_EQ(expedition.getBattleFieldInfo(4)->countries, (std::vector{2, 0}));

  EXPECT_EQ(expedition.getLevelBattleFieldId(3), 4);
  EXPECT_EQ(expedition.getLevelBattleFieldId(9), -1);
  EXPECT_EQ(expedition.getBattleFieldLevelIndex(4, 2), 1);
  EXPECT_EQ(expedition.getBattleFieldLevelIndex(5, 2), -1);
  EXPECT_EQ(expedition.getLevelBattleFieldStrategyStartTurn(1), 6);

  EXPECT_EQ(expedition.getBattleFieldStars(4, 2), 3);
  EXPECT_EQ(expedition.getBattleFieldStars(4, 3), 6);
  EXPECT_EQ(expedition.getBattleFieldStars(4, 9), 0);
  EXPECT_EQ(expedition.getBattleFieldStars(99, 1), 0);
  const int32_t totals[] = {0, 6, 0, 0, 2, 0};
  for (int32_t i = -1; i < 5; ++i)
    EXPECT_EQ(expedition.getBattleFieldTotalStars(i), totals[i + 1]) << i;

  Installed<ServerClock> server;
  for (auto [month, pts] : {std::pair{5, 2}, {1, 1}, {9, 1}}) {
    server->set(DateTime(2024, month, 6, 0, 0, 0).getTime_t());
    EXPECT_TRUE(expedition.getCurrentReward());
    EXPECT_EQ(expedition.reward.points[0].pts, pts) << month;
  }

  files["expedition"] = "<R/>";
  EXPECT_FALSE(expedition.Load("expedition"));
  EXPECT_EQ(expedition.endtime, 120);
  EXPECT_EQ(expedition.getLevelInfo(1), nullptr);
  EXPECT_EQ(expedition.getBattleFieldTotalStars(0), 0);
  EXPECT_TRUE(expedition.recoverPrices.empty());
  EXPECT_FALSE(expedition.getCurrentReward());
}

TEST(Expedition, AdmitsLivingCardsOfItsCountries) {
  ConfigTables tables;
  tables.cards.resize(2);
  tables.cards[0].id = 10, tables.cards[0].country = 1;
  tables.cards[1].id = 11, tables.cards[1].country = 2;
  Installed<ConfigManager> config{tables};
  Role role;
  for (int32_t id : {10, 11, 99}) role.cards[id].id = id, role.cards[id].hp = 50;
  Card dead;
  dead.id = 11;
  role.expedition.woundedCards = {dead};

  struct Case {
    std::vector<int64_t> deck;
    std::vector<int32_t> countries;
    bool admitted, alive;
  };
  const Case cases[] = {
      {{0, 0}, {}, true, true},        {{0, 10}, {}, false, true},
      {{10, 0, 99}, {1}, true, true},  {{10, 11}, {1}, false, false},
      {{11, 10}, {1, 2}, true, false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::PrintToString(c.deck));
    EXPECT_EQ(ExpeditionManager::checkDeckCardCountry(role, c.deck, c.countries), c.admitted);
    EXPECT_EQ(ExpeditionManager::checkDeckCardLive(role, c.deck), c.alive);
  }
}

TEST(Tower, KeepsTheLastOfAFloor) {
  TestFiles files{
      {{"tower", R"(<R><Event starttime="2024-05-06 07:08:09"><Reward><Gold/></Reward></Event>
    <Level Floor="1" StoryLock="3" name="old" ap="5"/><Level Floor="1" name="new"/></R>)"}}};
  TowerInfoManager tower;
  EXPECT_TRUE(tower.load("tower"));
  EXPECT_EQ(tower.getTowerInfo(1)->name, "new");
  EXPECT_EQ(tower.getTowerInfo(1)->ap, 0);
  EXPECT_EQ(tower.getTowerInfo(2), nullptr);
  EXPECT_EQ(tower.getTowerConfig()->starttime, DateTime(2024, 5, 6, 7, 8, 9));
  EXPECT_EQ(tower.getTowerConfig()->endtime, DateTime());
  EXPECT_EQ(tower.getTowerConfig()->reward.items.size(), 1u);

  files["tower"] = R"(<R><Level Floor="2"/></R>)";
  tower.load("tower");
  EXPECT_EQ(tower.getTowerInfo(1), nullptr);
  EXPECT_EQ(tower.getTowerConfig(), nullptr);
}

}  // namespace
}  // namespace kelvara
