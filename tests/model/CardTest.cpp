#include <gtest/gtest.h>

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "model/Card.h"

namespace kelvara {
namespace {

using Skills = std::vector<int32_t>;

ConfigTables tables() {
  ConfigTables tables;
  CardConfig fox;
  fox.id = 7, fox.country = 2, fox.wait = 3, fox.cost = 12, fox.maxStar = 3;
  fox.attack = 120.9f, fox.attackPerLevel = 10.7f, fox.hp = 400.2f, fox.hpPerLevel = 10.9f;
  fox.skills[0] = {11}, fox.skills[2] = {31, 32};
  tables.cards = {fox};

  tables.skins[40] = {.id = 40, .cardId = 7, .attack = 5, .hp = -9, .name = {}, .skills = {91, 92}};
  tables.inscriptions[60] = {.id = 60, .rarity = 5, .name = {}};
  const auto addRune = [&](int32_t id, int32_t rarity, int32_t prototype, Skills values) {
    tables.runes[id] = {.id = id, .rarity = rarity, .name = {}};
    tables.skills[id].prototype = prototype;
    tables.skills[id].values = std::move(values);
  };
  addRune(103, 1, 503, {1});
  addRune(104, 1, 504, {1});
  addRune(105, 1, 505, {-5});
  addRune(106, 3, 506, {1, 20, -10});
  addRune(107, 2, 507, {1});
  addRune(108, 3, 506, {0, -300, 0});
  addRune(109, 1, 506, {});
  addRune(110, 1, 506, {1, 15, -33});
  addRune(111, 1, 505, {2});
  return tables;
}

class CardTest : public testing::Test {
 protected:
  Installed<ConfigManager> config{tables()};
  Installed<CommonConfig> common;
};

TEST_F(CardTest, ValuesFollowLevelStarsAndWhatItCarries) {
  struct Case {
    const char* what;
    int32_t level, stars, inscription, rune, skin;
    int32_t attack, hp, cost, country, speed;
    bool isFemale;
    Skills skills;
  };
  const Case cases[] = {
      {"new", 1, 1, 0, 0, 0, 120, 400, 12, 2, 3, false, {11}},
      {"grown, stars above the cap", 11, 5, 0, 0, 0, 220, 500, 12, 2, 3, false, {31, 32}},
      {"inscribed", 11, 3, 60, 0, 0, 220, 500, 14, 2, 3, false, {31, 32, 60}},
      {"skin", 11, 3, 60, 103, 40, 225, 500, 15, 1, 3, false, {91, 92, 60, 103}},
      {"unknown skin", 11, 3, 60, 103, 41, 220, 500, 15, 1, 3, false, {}},
      {"rune of another sex", 1, 1, 0, 104, 0, 120, 400, 13, 2, 3, true, {11, 104}},
      {"rune of haste", 1, 1, 0, 105, 0, 120, 400, 13, 2, 1, false, {11, 105}},
      {"rune in percent", 11, 3, 0, 106, 0, 264, 450, 15, 2, 3, false, {31, 32, 106}},
      {"rune and skin, rounded down", 11, 3, 0, 110, 40, 258, 335, 13, 2, 3, false, {91, 92, 110}},
      {"rune of delay", 1, 1, 0, 111, 0, 120, 400, 13, 2, 5, false, {11, 111}},
      {"below the first level", -20, 1, 0, 0, 0, -90, 190, 12, 2, 3, false, {11}},
      {"rune of a lower cost", 1, 1, 0, 107, 0, 120, 400, 13, 2, 3, false, {11, 107}},
      {"rune in points", 11, 3, 0, 108, 0, 0, 500, 15, 2, 3, false, {31, 32, 108}},
      {"rune without values", 1, 1, 0, 109, 0, 120, 400, 13, 2, 3, false, {11, 109}},
      {"unknown rune", 1, 1, 0, 999, 0, 120, 400, 12, 2, 3, false, {11, 999}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    const Card card = makeCard(7, c.level, c.stars, c.inscription, c.rune, c.skin);
    EXPECT_EQ(card.attack, static_cast<float>(c.attack));
    EXPECT_EQ(card.hp, static_cast<float>(c.hp));
    EXPECT_EQ(card.stars, std::min(c.stars, 3));
    EXPECT_EQ(card.getCost(), c.cost);
    EXPECT_EQ(card.getCountry(), c.country);
    EXPECT_EQ(card.getSpeed(), c.speed);
    EXPECT_EQ(card.isFemale(), c.isFemale);
    EXPECT_EQ(card.getSkills(), c.skills);
  }
}

TEST_F(CardTest, WithoutConfigurationIsNeutral) {
  Card card = makeCard(7, 11, 3);
  const Card before = card;
  EXPECT_FALSE(card.makeInfo(8, 1, 1));
  EXPECT_EQ(card, before);

  const Card unknown{.id = 8, .level = 4, .inscription = 60};
  EXPECT_EQ(unknown.getAttackBase(), 0);
  EXPECT_EQ(unknown.getHPBase(), 0);
  EXPECT_EQ(unknown.getCountry(), -1);
  EXPECT_EQ(unknown.getSpeed(), -1);
  EXPECT_TRUE(unknown.isFemale());
  EXPECT_EQ(unknown.getCost(), 2);
  EXPECT_EQ(unknown.getSkills(), Skills{});
}

}  // namespace
}  // namespace kelvara
