#include <gtest/gtest.h>

#include <set>

#include "TestFiles.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "config/SmashRog.h"

namespace kelvara {
namespace {

constexpr char kFloors[] = R"(<R><Event endtime="9" desc="climb"/>
  <Level id="5" name="first" HP="7"/><Level id="5" name="late"/>
  <Section start="1" end="10" hide="2"><Level id="5"/><Level id="6"/></Section>
  <Section start="5" end="20" hide="3"><Level id="7"/></Section><Section start="30" end="30"/></R>)";

TEST(Smash, TakesTheFirstSectionOfAFloor) {
  TestFiles files{{{"smash", kFloors}}};
  SmashManager smash;
  ASSERT_TRUE(smash.load("smash"));
  EXPECT_EQ(smash.config->desc, "climb");
  EXPECT_EQ(smash.getSmashLevel(5)->name, "first");
  EXPECT_EQ(smash.getSmashLevel(5)->HP, 7);
  EXPECT_EQ(smash.getSmashLevel(8), nullptr);

  struct Case {
    int32_t floor, hide;
    std::set<int32_t> ids;
  };
  for (const Case& c : {Case{7, 2, {5, 6}}, {20, 3, {7}}, {21, 0, {1}}, {30, 0, {1}}}) {
    EXPECT_EQ(smash.getSmashHide(c.floor), c.hide) << c.floor;
    std::set<int32_t> ids;
    for (int i = 0; i < 100; ++i) ids.insert(smash.randSmashId(c.floor));
    EXPECT_EQ(ids, c.ids) << c.floor;
  }

  files["smash"] = R"(<R><Level id="5"/><Section end="9" hide="1"/></R>)";
  EXPECT_FALSE(smash.load("smash"));
  EXPECT_FALSE(smash.config);
  EXPECT_EQ(smash.getSmashLevel(5), nullptr);
  EXPECT_EQ(smash.getSmashHide(7), 0);
}

TEST(Smash, MasksTheHeadOfEverySoManyFloors) {
  Installed<CommonConfig> common;
  const std::pair<int32_t, std::vector<int32_t>> cases[] = {
      {900, {200, 1100, 2000, 2900}}, {0, {2000}}, {-1, {}}};
  for (const auto& [period, floors] : cases) {
    common->SmashHideHeadLevels = period;
    std::vector<int32_t> masked;
    for (int32_t floor = 0; floor < 3000; ++floor)
      if (SmashManager::isHeadMasked(floor)) masked.push_back(floor);
    EXPECT_EQ(masked, floors) << period;
  }
}

TEST(Rog, DerivesThePlayerFromTheFloor) {
  ConfigTables tables;
  for (int32_t level = 0; level <= 90; ++level)
    tables.roleLevels.push_back({.cost = 100 + level, .hp = 1000 + level});
  Installed<ConfigManager> config{tables};
  Installed<CommonConfig> common;
  struct Case {
    int32_t perLevel, period, floor, level, item;
  };
  const Case cases[] = {
      {5, 3, 12, 32, 0}, {5, 3, 13, 32, 1},   {5, 3, 400, 90, 1},   {0, 0, 12, 30, 1},
      {0, 0, 0, 30, 0},  {-1, -1, 12, 18, 0}, {-1, -1, 50, -20, 0}, {-1, -1, INT32_MIN, 90, 0},
  };
  for (const Case& c : cases) {
    common->RogPlayerLevel = 30;
    common->RogPlayerLevelUp = c.perLevel;
    common->RogNewCardLevel = c.period;
    EXPECT_EQ(RogManager::getRogPlayerLevel(c.floor), c.level) << c.floor;
    EXPECT_EQ(RogManager::getRogItemType(c.floor), c.item) << c.floor;
    EXPECT_EQ(RogManager::getRogPlayerHP(c.floor), 1000 + std::max(c.level, 0)) << c.floor;
    EXPECT_EQ(RogManager::getRogPlayerCost(c.floor), 100 + std::max(c.level, 0)) << c.floor;
  }
}

}  // namespace
}  // namespace kelvara
