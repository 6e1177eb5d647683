#include <gtest/gtest.h>

#include "config/BossConfig.h"
#include "config/ConfigManager.h"
#include "model/ModeInfo.h"
#include "tests/config/TestFiles.h"

namespace kelvara {
namespace {

ConfigTables tables() {
  ConfigTables tables;
  tables.cards.resize(2);
  tables.cards[0].id = 1, tables.cards[0].country = 2, tables.cards[0].female = true;
  tables.cards[1].id = 2, tables.cards[1].country = 3;
  tables.strategies.resize(4);  // their ids are their places
  return tables;
}

TEST(RogInfo, DecksNameLentCardsByKind) {
  const Installed<ConfigManager> config{tables()};
  RogInfo rog;
  rog.cards = {{.uid = 70, .id = 9}, {.uid = 71, .id = 7}, {.uid = 72, .id = 7}};
  rog.decks[5] = {.name = "", .strategy = 4, .strategyStartTurn = 3, .cards = {7, 0, 9, 8}};
  rog.currentDeck = 5;
  EXPECT_EQ(rog.getPlayerCurrentDeckInfo(), (std::vector{rog.cards[1], rog.cards[0]}));
  EXPECT_EQ(rog.getPlayerCurrentStrategyInfo(), (Strategy{.id = 4, .level = 60}));
  EXPECT_EQ(rog.getPlayerCurrentStrategyStartTurn(), 3);

  for (const int32_t broken : {-1, 6}) {
    rog.currentDeck = broken;
    EXPECT_TRUE(rog.getPlayerCurrentDeckInfo().empty());
    EXPECT_EQ(rog.getPlayerCurrentStrategyInfo(), Strategy{});
  }
}

TEST(ExpeditionInfo, WoundsOnlyLowerACard) {
  ExpeditionInfo expedition;
  expedition.woundedCards = {{.id = 1, .attack = 100, .hp = 0}, {.id = 1, .attack = 5, .hp = 5}};
  std::vector<Card> cards = {{.id = 1, .attack = 150, .hp = 300},
                             {.id = 1, .attack = 50, .hp = -1},
                             {.id = 2, .attack = 150, .hp = 300}};
  expedition.processPlayerCard(cards);
  EXPECT_EQ(cards, (std::vector<Card>{{.id = 1, .attack = 100, .hp = 0},
                                      {.id = 1, .attack = 50, .hp = -1},
                                      {.id = 2, .attack = 150, .hp = 300}}));
}

TEST(ModeInfo, ClearedRecordsKeepWhatOutlivesTheEvent) {
  ExpeditionInfo expedition;
  expedition.rank = 5, expedition.heals = 6, expedition.lastLevel = {7, 8, 9};
  expedition.woundedCards.resize(1), expedition.serverCards3.resize(1);
  expedition.decks[1].name = "kept";
  expedition.clear();
  ExpeditionInfo fresh;
  fresh.decks[1].name = "kept";
  EXPECT_EQ(expedition, fresh);

  BossEventInfo boss{1, 2, 3, 4, 5, 6, 7, 8};
  boss.clear();
  EXPECT_EQ(boss, (BossEventInfo{-1, 0, -1, 0, 0, 6, 0, 0}));

  GuildBossEventInfo guildBoss{1, 2, 3, 4, 5, 6, 7, 8, {.id = 9, .time = {}}};
  guildBoss.clear();
  EXPECT_EQ(guildBoss, (GuildBossEventInfo{-1, 0, -1, 0, 0, -1, 7, 8, {.id = 9, .time = {}}}));

  DailyRankInfo arena{1, 2, {3}, {{}}};
  arena.clear();
  EXPECT_EQ(arena, (DailyRankInfo{-1, 2, {}, {}}));
  EXPECT_EQ(arena.getBattlePlayerPts(0), 0);
  EXPECT_EQ(arena.getBattlePlayerInfo(-1), BattlePlayerInfo{});
}

TEST(ModeInfo, StreaksRaiseThePointsUpToHalf) {
  EXPECT_FLOAT_EQ(PVPEventInfo::calcPtsParam(1), 1.0f);
  EXPECT_FLOAT_EQ(PVPEventInfo::calcPtsParam(5), 1.2f);
  EXPECT_FLOAT_EQ(PVPEventInfo::calcPtsParam(20), 1.5f);
}

TEST(ModeInfo, StrongOpponentsBringMorePoints) {
  ConfigTables strong = tables();
  strong.cards[0].attack = 100, strong.cards[0].hp = 301;
  strong.cards[0].rarity = 2, strong.cards[0].maxStar = 5;
  const Installed<ConfigManager> config{strong};
  BattlePlayerInfo opponent;
  EXPECT_EQ(PVPEventInfo::calcPts(opponent), 400);

  opponent.cards = {makeCard(1, 1, 3), makeCard(1, 1, 1)};  // 350 each, and 1,100 and 700 for stars
  opponent.strategy = {.id = 1, .level = 4};                // 280
  EXPECT_EQ(opponent.calcPower(), 2780);
  EXPECT_EQ(PVPEventInfo::calcPts(opponent), 492);
}

TEST(ModeInfo, BossesFavourCardsOnceForEachReason) {
  const Installed<ConfigManager> config{tables()};
  const std::string boss = R"(<Root><BossInfoList>
      <BossInfo id="1" effectParam="5"><SpecialForce id="2"/><SpecialForce id="2"/></BossInfo>
      <BossInfo id="2" effectParam="10"><SpecialSex id="2"/><SpecialCard id="1"/></BossInfo>
    </BossInfoList></Root>)";
  const TestFiles files{{{"boss", boss}}};
  Installed<BossShowInfoManager> bosses;
  ASSERT_TRUE(bosses->load("boss"));

  BattlePlayerInfo deck;
  deck.cards = {makeCard(1, 1, 1), makeCard(2, 1, 1)};
  EXPECT_FLOAT_EQ(BossEventInfo::calcPtsParam(deck, 1), 1.1f);
  EXPECT_FLOAT_EQ(BossEventInfo::calcPtsParam(deck, 2), 1.2f);
  EXPECT_EQ(BossEventInfo::calcPtsParam(deck, 3), 1.0f) << "no such boss";
  EXPECT_EQ(GuildBossEventInfo::CalcPtsParam(deck, 1), 1.0f) << "boss 1 is no guild boss";
}

}  // namespace
}  // namespace kelvara
