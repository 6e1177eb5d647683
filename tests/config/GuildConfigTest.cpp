#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/GuildConfig.h"

namespace kelvara {
namespace {

int32_t numberOf(const GuildWelfareLevel* level) { return level ? level->level : -1; }

TEST(GuildConfigTest, FindsTheLevelOfAWelfare) {
  TestFiles files{{{"guild", R"(<Guild CreateCost="500" ApplyDay1="3" ApplyDay2="7">
      <Contribute id="1" name="early"/>
      <Contribute id="1" unlock="2" icon="i" name="Hall"><Level level="1" exp="9"/>
        <Level level="3" exp="300"/><Level level="2" exp="100" value="5" vice="6" chairman="7"
          desc="d"/><Level level="1"/></Contribute>
      <Contribute id="2"><Level level="1"/><Level level="2"/><Level level="4"/></Contribute>
      </Guild>)"}}};
  GuildConfig guild;
  guild.load("guild");
  EXPECT_EQ(guild.getGuildCreateCost(), 500);
  EXPECT_EQ(guild.getGuildApplyDay1(), 3);
  EXPECT_EQ(guild.getGuildApplyDay2(), 7);
  EXPECT_EQ(guild.getGuildWelfare(3), nullptr);

  const GuildWelfare& hall = *guild.getGuildWelfare(1);
  EXPECT_EQ(hall.name, "Hall");
  EXPECT_EQ(*hall.getWelfareLevelFromLevel(2), (GuildWelfareLevel{2, 100, 5, 6, 7, "d"}));
  const std::map<int32_t, int32_t> levels = {{-1, -1}, {0, 1}, {99, 1}, {250, 2}, {300, 3}};
  for (const auto& [exp, level] : levels) {
    EXPECT_EQ(numberOf(hall.getWelfareLevelFromExp(exp)), level) << exp;
    EXPECT_EQ(hall.isMaxLevel(exp), level == 3) << exp;
  }
  const GuildWelfare& gap = *guild.getGuildWelfare(2);
  EXPECT_EQ(gap.getWelfareLevelFromExp(1000), nullptr);
  EXPECT_FALSE(gap.isMaxLevel(1000));
}

}  // namespace
}  // namespace kelvara
