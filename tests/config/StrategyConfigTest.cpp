#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"
#include "model/Items.h"

namespace kelvara {
namespace {

TEST(StrategyConfig, FollowsFromItsPlaceAndItsLevel) {
  TestFiles files{{
      {"strategies", R"(<Any>
        <Strategy ID="7" Name="Rain" Description="Deals %d to all" Prototype="1" Pre="5" PrePL="-1"
                  Rare="3" piece="8" exp="100" gold="9" growexp="2" SkillID="60" spi="2" param="4"/>
        <Other/>
        <Strategy ID="7" Name="Sun" Description="Dries up" Rare="9"/></Any>)"},
      {"numbers", R"(<Any><GrowType type="4"><Level Value="1"/></GrowType>
        <GrowType type="4"><Level Value="30"/><Level Value="35"/></GrowType></Any>)"},
      {"exp",
       R"(<Any><GrowType type="2"><Level exp="9"/><Level exp="30"/><Level exp="41"/></GrowType>
        </Any>)"},
  }};
  ConfigManager config;
  config.loadStrategyConfig("strategies");
  config.loadNumberConfig("numbers");
  config.loadStrategyExpConfig("exp");

  EXPECT_EQ(config.getStrategyConfig(0), nullptr);
  EXPECT_EQ(config.getStrategyConfig(3), nullptr);
  ASSERT_TRUE(config.getStrategyConfig(1) && config.getStrategyConfig(2));
  const StrategyConfig& rain = *config.getStrategyConfig(1);
  const StrategyConfig& sun = *config.getStrategyConfig(2);
  EXPECT_EQ(rain, (StrategyConfig{.name = "Rain",
                                  .description = "Deals %d to all",
                                  .id = 7,
                                  .prototype = 1,
                                  .cooldown = 5,
                                  .cooldownPerLevel = -1,
                                  .rarity = 3,
                                  .piece = 8,
                                  .exp = 100,
                                  .gold = 9,
                                  .growType = 2,
                                  .skillId = 60,
                                  .skillValueSlot = 1,
                                  .param = 4}));
  EXPECT_EQ(sun.skillValueSlot, -1);

  EXPECT_EQ(config.getStrategyDescription(rain, 2), "Deals 35 to all");
  EXPECT_EQ(config.getStrategyDescription(rain, 3), "Deals 0 to all");
  EXPECT_EQ(config.getStrategyDescription(sun, 1), "Dries up");
  EXPECT_EQ(config.getStrategyParam(4, 0), 0);
  EXPECT_EQ(config.getStrategyParam(4, INT32_MIN), 0);
  EXPECT_EQ(config.getStrategyParam(4, 1), 30);
  EXPECT_EQ(config.getStrategyNumber(4, 1), 35);

  EXPECT_EQ(config.getStrategyExp(2, 0), 0);
  EXPECT_EQ(config.getStrategyExp(2, 1), 30);
  EXPECT_EQ(config.getStrategySupplyExp(1, 1), 100);
  EXPECT_EQ(config.getStrategySupplyExp(1, 3), 135);
  EXPECT_EQ(config.getStrategySupplyExp(3, 3), 0);

  Strategy owned;
  owned.id = 1, owned.level = 10;
  EXPECT_EQ(config.getStrategyPower(owned), 1600);
  EXPECT_EQ(config.getStrategySortId(owned), 1'592'000'000);
  owned.id = 2;
  EXPECT_EQ(config.getStrategySortId(owned), 3'988'000'000) << "beyond 32 bits";
  owned.id = 3;
  EXPECT_EQ(config.getStrategyPower(owned), 0);
  EXPECT_EQ(config.getStrategySortId(owned), 0);
}

}  // namespace
}  // namespace kelvara
