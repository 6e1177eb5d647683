#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Clock.h"
#include "config/BossConfig.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"

namespace kelvara {
namespace {

TEST(BossConfig, NamesTheBossOfTheHour) {
  Installed<ServerClock> server;
  struct Case {
    std::vector<Boss> bosses;
    int32_t hour, now, next, server;
  };
  const std::vector<Boss> overlapping = {{1, 10, 14, 0}, {2, 12, 16, 0}},
                          apart = {{1, 10, 12, 0}, {2, 20, 22, 0}};
  const Case cases[] = {
      {overlapping, 11, 1, 1, 1}, {overlapping, 13, 2, 1, 1}, {overlapping, 16, 0, 1, 1},
      {overlapping, 15, 2, 1, 2}, {apart, 5, 0, 1, 1},        {apart, 15, 0, 2, 1},
      {apart, 21, 2, 1, 2},       {apart, 100, 0, 1, 1},      {{}, 5, 0, 0, 0},
  };
  for (const Case& c : cases) {
    server->set(DateTime(2024, 5, 6, c.hour, 59, 0).getTime_t());
    BossConfig config;
    config.bosses = c.bosses;
    EXPECT_EQ(config.getNowBoss().bossid, c.now) << c.hour;
    EXPECT_EQ(config.serverGetBoss().bossid, c.server) << c.hour;
    EXPECT_EQ(config.getNextBoss().bossid, c.next) << c.hour;
  }
}

TEST(BossConfig, ReadsBothSchedules) {
  TestFiles files{{{"boss", R"(<R><SpecialLevels><SpecialLevel name="n" globaldesc="g" maxfight="3">
    <FightTestPrice><FightTest price="5"/><FightTest price="6"/></FightTestPrice>
    <SlayReward damage="5000000000" desc="d"><Gold/><Gold/></SlayReward><SlayReward/>
    <WeekReward><PtsReward/></WeekReward></SpecialLevel></SpecialLevels></R>)"}}};
  BossConfigManager daily;
  GuildBossConfigManager guild;
  ASSERT_TRUE(daily.Load("boss") && guild.load("boss"));
  EXPECT_EQ(daily.config->testPrices, (std::vector{5, 6}));
  EXPECT_EQ(daily.config->slayRewards[0].damage, 5'000'000'000);
  EXPECT_EQ(daily.config->slayRewards.size(), 2u);
  EXPECT_EQ(daily.config->weekReward.points.size(), 1u);
  EXPECT_EQ(guild.config->slayReward.items.size(), 2u);

  files["boss"] = "<R><SpecialLevels/></R>";
  EXPECT_FALSE(daily.Load("boss") || guild.load("boss"));
  EXPECT_FALSE(daily.config || guild.config);
}

TEST(BossShowInfo, FavoursAndRefusesCards) {
  ConfigTables tables;
  for (int32_t id : {10, 11, 12}) {
    CardConfig& card = tables.cards.emplace_back();
    card.id = id;
    card.country = id - 10;
    card.name = "card" + std::to_string(id);
  }
  Installed<ConfigManager> config{tables};
  TestFiles files{
      {{"fonts/TextStrings.xml", R"(<R><strings key="BOSS_SPECIAL_FORCE_2" string="Wolves"/>
    <strings key="BOSS_SPECIAL_SEX_2" string="Men"/></R>)"},
       {"boss", R"(<R><BossInfoList>
    <BossInfo id="1" name="wolf" limitTurn="9"><SpecialCard id="10"/><SpecialCard/>
      <SpecialCard id="x"/><SpecialCard id="99"/><SpecialCard id="12"/>
      <SpecialForce id="2"/><SpecialSex id="2"/>
      <AbandonCard id="11"/><AbandonForce id="2"/><Battle HP="7"/></BossInfo>
    <BossInfo id="1" name="late"/></BossInfoList></R>)"}}};
  Installed<TextStrings> texts;
  TextStrings::init();
  BossShowInfoManager bosses;
  ASSERT_TRUE(bosses.load("boss"));
  BossShowInfo wolf;
  EXPECT_FALSE(bosses.getGuildBossShowInfo(1, wolf));
  EXPECT_EQ(wolf, BossShowInfo());
  ASSERT_TRUE(bosses.getBossShowInfo(1, wolf));
  EXPECT_EQ(wolf.name, "wolf");
  EXPECT_EQ(wolf.specialCards, (std::vector{10, 99, 12}));
  EXPECT_EQ(wolf.battle.hp, 7);
  EXPECT_EQ(wolf.getEffectDesc(), "card10, card12, Wolves, Men");
  EXPECT_EQ(wolf.getAbandonDesc(), "card11, Wolves");

  const std::pair<std::vector<int32_t>, bool> decks[] = {
      {{}, false}, {{10, 10}, true}, {{10, 11}, false}, {{10, 12}, false}, {{10, 99}, false}};
  for (const auto& [ids, admitted] : decks) {
    std::vector<Card> deck;
    for (int32_t id : ids) deck.emplace_back().id = id;
    EXPECT_EQ(BossShowInfoManager::checkDeck(deck, wolf), admitted) << testing::PrintToString(ids);
  }

  files["boss"] = "<R/>";
  EXPECT_FALSE(bosses.load("boss"));
  EXPECT_FALSE(bosses.getBossShowInfo(1, wolf));
}

}  // namespace
}  // namespace kelvara
