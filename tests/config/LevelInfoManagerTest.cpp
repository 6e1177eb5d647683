#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Clock.h"
#include "config/LevelInfoManager.h"

namespace kelvara {
namespace {

constexpr char kLevels[] = R"(<Any>
  <SceneBG><SceneBgString id="2" str="two" title="t2"/><SceneBgString id="3" str="three"/>
    <SceneBgString id="2" str="late"/></SceneBG>
  <WorkdayEvent weid="3" type="4"><CampaignId id="106"/></WorkdayEvent>
  <WorkdayEvent weid="2" type="1"><Time starttime="10" endtime="12"/>
    <CampaignId id="3000105"/><CampaignId id="999"/><CampaignId/></WorkdayEvent>
  <BattleField bfid="8" AI="4" name="hills"><BattleId id="2"/><BattleId id="77"/><BattleId id="1"/>
    <CampaignId id="105"/></BattleField>
  <BattleField bfid="9" AI="5"><BattleId id="3"/><BattleId id="1"/></BattleField>
  <Story id="1" chance="1" starttime="0"><Explore ap="3"><Reward><Gold/></Reward></Explore>
    <Difficulty><Reward><Card id="12"/><Gold/></Reward></Difficulty>
    <Difficulty><Reward><CardPiece id="12"/><CardPiece id="13"/></Reward></Difficulty></Story>
  <Story id="2" name="first"><Difficulty><Reward><Card id="12"/></Reward></Difficulty></Story>
  <Story id="2" name="late"/>
  <Story id="3" chance="1" starttime=""><Difficulty/></Story>
  <Story id="4" chance="1"><Difficulty><Reward><Card id="14"/></Reward></Difficulty></Story>
  <Campaign id="105" name="gold"><Floor name="guard" hp="5"><Card id="1"/>
      <Reward><Gold value="100" value1="300"/></Reward></Floor>
    <Floor/><CardPoolReward><Gold value="1" value1="3"/></CardPoolReward></Campaign>
  <Campaign id="106" daycount="0"/><Campaign id="107" daycount=""/></Any>)";

class LevelInfoManagerTest : public testing::Test {
 protected:
  LevelInfoManagerTest() { EXPECT_TRUE(map.load("levels")); }

  TestFiles files{{{"levels", kLevels}}};
  LevelInfoManager map;
};

TEST_F(LevelInfoManagerTest, JoinsTheRecordsOfTheMap) {
  EXPECT_EQ(map.getLevelInfo(2)->name, "first");
  EXPECT_EQ(map.getLevelInfo(2)->starttime, -1);
  EXPECT_EQ(map.getLevelInfo(1)->starttime, 0);
  EXPECT_EQ(map.getLevelInfo(3)->starttime, 0)
      << "only a missing start time is -1, not an empty one";
  EXPECT_EQ(map.getLevelInfo(1)->explore->reward.items.size(), 1u);
  EXPECT_EQ(map.getLevelInfo(2)->explore, std::nullopt);
  EXPECT_EQ(map.getLevelInfo(77), nullptr);

  EXPECT_EQ(map.getBattleFieldInfo(8)->levels, (std::vector{2, 1}));
  EXPECT_EQ(map.getLevelBattleFieldId(1), 8);
  EXPECT_EQ(map.getLevelBattleFieldStrategyStartTurn(3), 5);
  EXPECT_EQ(map.getLevelBattleFieldId(4), -1);
  EXPECT_EQ(map.getLevelBattleFieldStrategyStartTurn(4), 0);

  EXPECT_EQ(map.getBattleFieldSceneBg(2), "two");
  EXPECT_EQ(map.getBattleFieldSceneBg(9), "two");
  EXPECT_EQ(map.getBattleFieldSceneTitleBg(3), "");
}

TEST_F(LevelInfoManagerTest, FindsCampaignsByTheirDayAndId) {
  EXPECT_EQ(map.getCampaignInfo(3'000'105)->name, "gold");
  EXPECT_EQ(map.getCampaignStartWeekday(3'000'105), 3);
  EXPECT_EQ(map.getCampaignBattleFieldId(105), 8);
  EXPECT_EQ(map.getCampaignBattleFieldId(3'000'105), -1);
  EXPECT_EQ(map.getCampaignBattleFieldId(-1), -1);
  EXPECT_EQ(map.getCampaignInfo(105)->daycount, -1);
  EXPECT_EQ(map.getCampaignInfo(106)->daycount, 0);
  EXPECT_EQ(map.getCampaignInfo(107)->daycount, 0);

  const CampaignInfo& campaign = *map.getCampaignInfo(105);
  EXPECT_EQ(campaign.floors.size(), 2u);
  EXPECT_EQ(campaign.floors[0].reward.items[0].valueMax, 100);
  EXPECT_EQ(campaign.cardPoolReward.items[0].valueMax, 3);
}

TEST_F(LevelInfoManagerTest, OpensCampaignsInTheWindowsOfTheirEvents) {
  Installed<ServerClock> server;
  struct Case {
    int32_t hour;
    bool open;
  };
  for (const Case& c : {Case{9, false}, {10, true}, {11, true}, {12, false}}) {
    server->set(DateTime(2024, 5, 6, c.hour, 30, 0).getTime_t());
    EXPECT_EQ(map.isCampaignOpen(2'000'105), c.open) << c.hour;
    EXPECT_EQ(map.getCurrentWorkdayEventInfo(), c.open ? map.getWorkdayEventInfo(2) : nullptr);
    EXPECT_FALSE(map.isCampaignOpen(106)) << "its event has no windows";
  }
  EXPECT_EQ(map.getWorkdayEventInfo(2)->campaigns, std::vector{105});
  EXPECT_EQ(map.getCurrentWorkdayEventInfo(105), map.getWorkdayEventInfo(2));
  EXPECT_TRUE(map.isWorkdayEvent(1'000'106));
  EXPECT_FALSE(map.isWorkdayEvent(999));
}

TEST_F(LevelInfoManagerTest, KnowsWhereCardsDrop) {
  EXPECT_EQ(map.getDropInfo(12)->levels, std::set{1})
      << "level 2 can be won only once, so it isn't listed";
  EXPECT_EQ(map.getDropInfo(13)->levels, std::set{1});
  EXPECT_EQ(map.getDropInfo(14), nullptr) << "no chapter holds level 4";
}

TEST_F(LevelInfoManagerTest, ForgetsTheOldFile) {
  files.remove("levels");
  EXPECT_FALSE(map.load("levels"));
  EXPECT_TRUE(map.levels().empty() && map.battleFields().empty() && map.workdayEvents().empty());
  EXPECT_EQ(map.getCampaignInfo(105), nullptr);
  EXPECT_EQ(map.getDropInfo(12), nullptr);
  EXPECT_EQ(map.getBattleFieldSceneBg(2), "");
}

}  // namespace
}  // namespace kelvara
