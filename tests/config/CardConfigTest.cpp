#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"
#include "model/Card.h"
#include "tests/base/LogLines.h"

namespace kelvara {
namespace {

using Ids = std::vector<int32_t>;

class CardConfigTest : public testing::Test {
 protected:
  CardConfigTest() {
    config->loadCardConfig("cards");
    config->loadCardEvolveConfig("evolve");
    config->loadCardExp("exp");
  }

  TestFiles files{{
      {"cards", R"(<Note/>
        <CardRoot>
          <Card Name="Fox" desc="Sly" ID="0x1F" shili="2" Rare="3" Prefession="6" Pre="4" cost="12" AT="120.9"
                HP="501.5" APL="10.7" HPL="20" growexp="7" gold="50" exp="100" maxstar="5" picID="9"
                SpineId="-1" type="0" Female="yes">
            <Skills_1><a ID="5"/><b ID="0"/><c/><d ID="6"/></Skills_1>
            <Skills_2><a ID="7"/></Skills_2>
            <Skills_2><a ID="8"/></Skills_2>
          </Card>
          <Card Name="Second fox" ID="31"/>
          <Coin ID="40" type="1" Rare="5" cost="99999999999" exp="-99999999999"/>
          <Potion ID="41" type="2" Rare="5"/>
          <Hero ID="42" Rare="5"/>
          <Coin ID="900" type="1"/>
          <Potion ID="901" type="2"/>
        </CardRoot>
        <CardRoot><Card ID="77"/></CardRoot>)"},
      {"evolve", R"(<Any><Rare value="3"><Price gold="1"/></Rare>
        <Rare value="3"><Price gold="10" pilltype="2" pillcount="3"/><Price gold="20"/></Rare></Any>)"},
      {"exp", R"(<Any><GrowType type="7"><Level exp="999" gold="9"/><Level exp="10" gold="1"/>
        <Level exp="21"/></GrowType></Any>)"},
  }};
  Installed<Log, LogLines> log;
  Installed<ConfigManager> config;
};

TEST_F(CardConfigTest, ReadsARecordAndKeepsTheFirstOfAnId) {
  EXPECT_THAT(log->lines, testing::ElementsAre(R"(There are two cards ID="31")",
                                               R"(There are two Rare value="3")"));
  CardConfig fox;
  fox.name = "Fox";
  fox.description = "Sly";
  fox.id = 31;
  fox.country = 2, fox.rarity = 3, fox.wait = 4, fox.cost = 12;
  fox.attack = 120.9f, fox.hp = 501.5f, fox.attackPerLevel = 10.7f, fox.hpPerLevel = 20;
  fox.profession = 6, fox.growType = 7, fox.gold = 50, fox.exp = 100, fox.maxStar = 5;
  fox.pictureId = 9, fox.animationId = -1, fox.female = true;
  fox.skills[0] = {5, 6}, fox.skills[1] = {7};
  ASSERT_TRUE(config->getCardConfig(31));
  EXPECT_EQ(*config->getCardConfig(31), fox);
  EXPECT_EQ(config->getCardConfig(77), nullptr) << "only the first root counts";
  EXPECT_EQ(config->getCardConfig(40)->cost, INT32_MAX);
  EXPECT_EQ(config->getCardConfig(40)->exp, INT32_MIN);

  EXPECT_EQ(fox.getSkills(2), Ids{7});
  EXPECT_EQ(fox.getSkills(3), Ids{});
  EXPECT_EQ(fox.getSkills(0), (Ids{5, 6}));
  EXPECT_EQ(fox.getSkills(6), (Ids{5, 6}));
  EXPECT_EQ(fox.getPicId(), 9);
  EXPECT_EQ(fox.getSkeletonId(), 31);
  EXPECT_EQ(config->getCardConfig(40)->getPicId(), 40);
  EXPECT_EQ(config->getCardConfig(40)->getSkeletonId(), 0);

  files["cards"] = "<OtherRoot><Card ID='31'/></OtherRoot>";
  config->loadCardConfig("cards");
  EXPECT_TRUE(config->all().cards.empty());
  EXPECT_EQ(config->getCardConfig(31), nullptr);
}

TEST_F(CardConfigTest, PowerAndOrderOfCards) {
  struct Case {
    int32_t id, power;
    int64_t all, toConsume, toSell;
  };
  const Case cases[] = {
      // 2 * (120 + 10) + 521 / 2 + (2 * 100 + 250) * 3
      {31, 260 + 260 + 1350, 24'000'000 + 800'000 + 31 * 800 + 162,
       24'000'000 + 800'000 + 968 * 800 + 162, 24'000'000 + 800'000 + 968 * 800 + 162},
      {40, 0, 40, 40, 2'016'000'000},
      {41, 0, 41, 2'016'400'000, 41},
      {42, 450 * 5, 420, 420, 420},
      {900, 0, 900, 900, 2'360'000'000},  // beyond 32 bits
      {901, 0, 901, 2'360'400'000, 901},
      {5000, 0, 0, 0, 0},
  };
  for (const Case& c : cases) {
    Card card;
    card.id = c.id, card.level = 2, card.stars = 2;
    EXPECT_EQ(config->getCardPower(card), c.power) << c.id;
    EXPECT_EQ(config->getCardSortId(card), c.all) << c.id;
    EXPECT_EQ(config->getCardExpSortId(card), c.toConsume) << c.id;
    EXPECT_EQ(config->getCardGoldSortId(card), c.toSell) << c.id;
  }
}

TEST_F(CardConfigTest, ExperienceStartsAtLevelOne) {
  EXPECT_EQ(config->getCardExp(7, 0), CardExp{});
  EXPECT_EQ(config->getCardExp(7, 1), (CardExp{10, 1}));
  EXPECT_EQ(config->getCardExp(7, 3), CardExp{});
  EXPECT_EQ(config->getCardExp(8, 1), CardExp{});
  EXPECT_EQ(config->getCardExpByCardId(31, 2), (CardExp{21, 0}));
  EXPECT_EQ(config->getCardExpByCardId(5000, 2), CardExp{});

  EXPECT_EQ(config->getCardSupplyExp(31, 1, 3), 300);
  EXPECT_EQ(config->getCardSupplyExp(31, 3, 3), 315);
  EXPECT_EQ(config->getCardSupplyExp(31, INT32_MAX, 1), 115);
  EXPECT_EQ(config->getCardSupplyExp(5000, 3, 3), 0);
  Card card;
  card.id = 31, card.level = 3, card.exp = 4;
  EXPECT_EQ(config->getCardTotalExp(card), 35);
}

TEST_F(CardConfigTest, TheLastPriceListOfARarityHolds) {
  CardEvolveConfig price{-1, -1, -1};
  EXPECT_FALSE(config->getCardEvolveConfig(3, 2, price));
  EXPECT_FALSE(config->getCardEvolveConfig(3, -1, price));
  EXPECT_FALSE(config->getCardEvolveConfig(4, 0, price));
  EXPECT_EQ(price, (CardEvolveConfig{-1, -1, -1}));
  EXPECT_TRUE(config->getCardEvolveConfig(3, 0, price));
  EXPECT_EQ(price, (CardEvolveConfig{10, 2, 3}));

  std::vector<CardEvolveConfig> paid;
  Card card;
  card.id = 31, card.evolve = 9;
  config->getTotalEvolves(card, paid);
  EXPECT_EQ(paid, (std::vector<CardEvolveConfig>{{10, 2, 3}, {20, 0, 0}}));
}

}  // namespace
}  // namespace kelvara
