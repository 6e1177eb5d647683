#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"
#include "config/StageConfig.h"

namespace kelvara {
namespace {

TEST(Stages, ReadsAllThatFollowsTheFirst) {
  ConfigTables tables;
  tables.cards.emplace_back().id = 10;
  tables.cards.back().maxStar = 5;
  Installed<ConfigManager> config{tables};
  TestFiles files{{{"vip", R"(<R><Other id="1"/><Chance count="3"/><Time weekendhour="168"/>
    <LevelInfo id="2" name="old" ap="5"/><Battle id="4"/>
    <LevelInfo id="2" name="new" icon="x" unlockLevel="6"><SpecialInfo><Dialog id="7"/></SpecialInfo>
      <Battle name="foe" icon="1" level="2" HP="3" StrategyID="4" StrategyLevel="5" AI="6">
        <Card id="10" level="7" star="2" ins="8" rune="9" skin="0"/></Battle></LevelInfo></R>)"}}};
  VipLevelInfo vip;
  EXPECT_TRUE(vip.load("vip"));
  EXPECT_EQ(vip.count, 3);
  EXPECT_EQ(vip.weekendhour, 168);
  EXPECT_EQ(vip.getVipLevelInfo(1), nullptr);
  EXPECT_TRUE(vip.getVipLevelInfo(4));

  const VipLevelBaseInfo& stage = *vip.getVipLevelInfo(2);
  EXPECT_EQ(stage.name, "new");
  EXPECT_EQ(stage.ap, 0);
  EXPECT_EQ(stage.special.dialogId, 7);
  BattlePlayerInfo foe;
  foe.name = "foe";
  foe.icon = 1, foe.level = 2, foe.hp = 3, foe.strategyStartTurn = 6;
  foe.strategy.id = 4, foe.strategy.level = 5;
  foe.cards = {makeCard(10, 7, 2, 8, 9, 0)};
  EXPECT_EQ(stage.battle, foe);
  EXPECT_EQ(foe.cards[0].level, 7);

  files["vip"] = "<R/>";
  EXPECT_TRUE(vip.load("vip"));
  EXPECT_TRUE(vip == VipLevelInfo());
}

TEST(Stages, TheLastPriceHoldsForAllThatFollow) {
  TestFiles files{{{"guild", R"(<R><LevelInfo id="1" limitTurn="9"><SlayReward><Gold/></SlayReward>
    </LevelInfo><ResetChance><ResetChanceCost cost="10"/><ResetChanceCost cost="20"/></ResetChance>
    </R>)"}}};
  GuildInstanceConfig instance;
  EXPECT_EQ(instance.getResetChanceCost(0), 0);
  for (int times = 0; times < 2; ++times) instance.load("guild");
  for (auto [n, cost] : {std::pair{0, 10}, {1, 20}, {2, 20}, {-1, 20}})
    EXPECT_EQ(instance.getResetChanceCost(n), cost) << n;
  EXPECT_EQ(instance.getInstanceById(1)->limitTurn, 9);
  EXPECT_EQ(instance.getInstanceById(1)->slayReward.items.size(), 1u);
}

}  // namespace
}  // namespace kelvara
