#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Fields.h"
#include "config/CardPool.h"
#include "config/CompeteConfig.h"
#include "config/ConfigManager.h"

namespace kelvara {
namespace {

using Ids = std::vector<int32_t>;

/// Cards 10, 11, 12 and 13 are of the countries 0 to 3; the first two are women, 13 is the rarest.
/// Card 20 is fodder.
ConfigTables tables() {
  ConfigTables tables;
  for (int32_t i = 0; i < 4; ++i) {
    CardConfig card;
    card.id = 10 + i;
    card.country = i;
    card.female = i < 2;
    card.rarity = 1 + i;
    tables.cards.push_back(card);
  }
  CardConfig fodder;
  fodder.id = 20;
  fodder.type = CardConfig::Gold;
  tables.cards.push_back(fodder);
  tables.cardGuide = {13, 20, 99, 12, 11, 10};
  return tables;
}

std::vector<Card> deck(const Ids& ids) {
  std::vector<Card> cards;
  for (int32_t id : ids) cards.emplace_back().id = id;
  return cards;
}

class CompeteConfigTest : public testing::Test {
 protected:
  CompeteConfigTest() { CardPool::instance().Load("pools"); }

  TestFiles files{{{"pools", R"(<R><Abandon/><NotCopyable/><Broadcast/>
    <EntireCompete type="3"><Card id="12"/><Card id="10"/></EntireCompete></R>)"}}};
  Installed<ConfigManager> config{tables()};
  Installed<CardPool> pools;
};

TEST_F(CompeteConfigTest, ChoosesRewardsByKey) {
  files["arena"] = R"(<R>
    <RankRewardTemplate onlinestart="1" onlineend="5"><PtsReward pts="1"/></RankRewardTemplate>
    <RankRewardTemplate onlinestart="6" onlineend="10"><PtsReward pts="2"/></RankRewardTemplate>
    <Compete type="3" pp="x" name="women"/><Compete type="4" pp="7" enddayhour="3"/></R>)";
  CompeteConfig arena;
  ASSERT_TRUE(arena.load("arena"));
  SpecialReward reward;
  for (auto [key, pts] : {std::pair{5, 1}, {7, 2}, {50, 1}}) {
    EXPECT_TRUE(arena.calcReward(key, reward));
    EXPECT_EQ(reward.points[0].pts, pts) << key;
    EXPECT_TRUE(arena.calcReward(key));
    EXPECT_EQ(arena.reward, reward) << key;
  }
  CompeteMode mode;
  EXPECT_TRUE(arena.getCompeteMode(3, mode));
  EXPECT_EQ(mode, (CompeteMode{3, 1, 2, 0, 22, "women", "", "", ""}));
  EXPECT_FALSE(arena.getCompeteMode(5, mode));
  EXPECT_EQ(mode.type, 3);
  arena.clearCompeteModes();
  EXPECT_FALSE(arena.getCompeteMode(3, mode));
  EXPECT_TRUE(arena.calcReward(1)) << "clearing the modes keeps the rewards";

  files["arena"] =
      R"(<R><Compete type="1"/><Compete/><Compete type="2"/><RankRewardTemplate/></R>)";
  EXPECT_FALSE(arena.load("arena"));
  EXPECT_EQ(arena.modes().size(), 1u);
  EXPECT_FALSE(arena.calcReward(1, reward));
}

TEST_F(CompeteConfigTest, AdmitsDecks) {
  struct Case {
    Ids deck;
    int32_t type;
    bool arena, entire;  // whether each arena admits the deck; card 99 is unknown
  };
  const Case cases[] = {
      {{}, 0, false, false},      {{13, 10}, 0, true, true},     {{13, 10}, 1, true, false},
      {{11, 11}, 1, true, true},  {{99, 11, 11}, 2, true, true}, {{99, 10, 11}, 2, false, true},
      {{11, 99}, 2, false, true}, {{10, 12}, 2, false, false},   {{10, 11}, 3, true, false},
      {{12, 13}, 3, false, true}, {{10, 12}, 4, true, false},    {{10, 13}, 4, false, false},
      {{10, 10}, 4, true, true},  {{13}, 7, true, true},         {{12}, 7, true, false},
      {{12, 13}, 8, true, true},  {{12, 10}, 9, true, true},     {{12, 11}, 9, true, false},
      {{10}, 10, true, false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::PrintToString(c.deck) + " " + std::to_string(c.type));
    EXPECT_EQ(CompeteConfig::checkCompeteDeck(deck(c.deck), c.type), c.arena);
    EXPECT_EQ(EntireCompeteManager::checkCompeteDeck(deck(c.deck), c.type, 3), c.entire);
  }
  EXPECT_FALSE(EntireCompeteManager::checkCompeteDeck(deck({12}), 9, 4))
      << "there are no cards in pool 4";
}

TEST_F(CompeteConfigTest, ListsTheCardsOfAMode) {
  const std::pair<int32_t, Ids> cases[] = {
      {0, {13, 12, 11, 10}},
      {1, {13, 12, 11, 10}},
      {2, {11, 10}},
      {3, {13, 12}},
      {4, {10}},
      {7, {13}},
      {8, {13, 12, 11, 10}},
      {9, {12, 10}},
      {10, {}},
  };
  for (const auto& [type, ids] : cases)
    EXPECT_EQ(EntireCompeteManager::getEntireCompeteCards(type, 3), ids) << type;
}

TEST_F(CompeteConfigTest, TheArenaAcrossServersNeedsAnEvent) {
  files["entire"] = R"(<R><Event endtime="9"/><Compete type="1"/><Compete type="2"/></R>)";
  EntireCompeteManager arena;
  EXPECT_TRUE(arena.load("entire"));
  EXPECT_EQ(arena.config->endtime, 9);
  EXPECT_EQ(arena.getEntireCompeteMode(2)->type, 2);

  files["entire"] = R"(<R><Compete type="1"/></R>)";
  EXPECT_FALSE(arena.load("entire"));
  EXPECT_FALSE(arena.config);
  EXPECT_EQ(arena.getEntireCompeteMode(1), nullptr);

  EXPECT_EQ(EntireCompeteManager::getPoint(1000, 1100, 3), 34);
  EXPECT_EQ(EntireCompeteManager::getPoint(1100, 1000, 25), 5);
}

TEST(RankRewards, StandInOrderAndTravel) {
  tinyxml2::XMLDocument document;
  document.Parse(R"(<Reward><RankReward rankstart="11" rankend="20"/>
    <RankReward rankstart="1" rankend="1"><Gold value="5"/></RankReward>
    <RankReward rankstart="2" rankend="10"/><PtsReward pts="7"/><PtsReward pts="3"/></Reward>)");
  RankRewardTemplate rewards;
  rewards.read(document);
  EXPECT_EQ(rewards.starttime, DateTime(2000, 1, 1, 0, 0, 0));
  const SpecialReward& reward = rewards.reward;
  EXPECT_EQ((std::vector{reward.ranks[0].rankend, reward.ranks[1].rankend, reward.ranks[2].rankend,
                         reward.points[0].pts, reward.points[1].pts}),
            (std::vector{1, 10, 20, 3, 7}));
  EXPECT_EQ(reward.getMaxRewardRank(), 20);
  EXPECT_EQ(SpecialReward().getMaxRewardRank(), 0);

  SocketPackage package;
  create(reward, package);
  // The lengths of both lists, three ranks and two points, each with a reward count, and the gold.
  EXPECT_EQ(package.length(), 2 * 4u + 3 * 12 + 2 * 8 + 12);
  SocketPackageIn in(package.bytes(), true);
  SpecialReward back;
  EXPECT_TRUE(parse(back, in));
  EXPECT_EQ(back, reward);
}

}  // namespace
}  // namespace kelvara
