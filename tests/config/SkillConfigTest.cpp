#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"

namespace kelvara {
namespace {

TEST(SkillConfig, ReadsValuesAndDefaults) {
  TestFiles files{{{"skills", R"(<SkillRoot>
    <Skill ID="7" Name="Storm" NE="Storm!" Description="Wet" Prototype="6" Effect="0" EffectA="9"
           Summon="1" ConditionStar="true" Condition="b2">
      <V Value="3"/><V Value="4"/><V/><W Value="-5"/></Skill>
    <Skill ID="7" Name="Calm"/>
    <Skill ID="8"/>
  </SkillRoot>)"}}};
  ConfigManager config;
  config.loadSkillConfig("skills");

  SkillConfig storm;
  storm.id = 7, storm.name = "Storm", storm.nameEffect = "Storm!", storm.description = "Wet";
  storm.prototype = 6, storm.effect = 0, storm.activeEffect = 9;
  storm.summon = storm.conditionStar = true;
  storm.values = {3, 4, 0, -5};
  storm.conditions = {{SkillCondition::MaleCards, 2}};
  ASSERT_TRUE(config.getSkillConfig(7));
  EXPECT_EQ(*config.getSkillConfig(7), storm);
  SkillConfig plain;
  plain.id = 8, plain.effect = plain.activeEffect = -1;
  EXPECT_EQ(*config.getSkillConfig(8), plain);
  EXPECT_EQ(config.getSkillConfig(9), nullptr);

  files["skills"] = "<Skills><Skill ID='7'/></Skills>";
  config.loadSkillConfig("skills");
  EXPECT_EQ(config.getSkillConfig(7), nullptr) << "only a root named SkillRoot is read";
}

TEST(SkillConfig, ConditionText) {
  const struct {
    const char* text;
    std::vector<SkillCondition> conditions;
  } cases[] = {
      {"", {}},
      {" \r\n\ta10025 ", {{0, 10025}}},
      {"b2,d3", {{1, 2}, {3, 3}}},
      {"g3,b0,a7", {{0, 7}}},
      {"A1,f+2x,e 4,c-1", {{5, 2}, {4, 4}}},
      {"b0x10,c3", {{2, 3}}},
      {"b,c3", {{2, 3}}},
      {"b2, c3", {{1, 2}}},             // the blank is taken for the letter
      {"b2,,c3,d4", {{1, 2}, {3, 4}}},  // so is the second comma
      {"a99999999999", {{0, INT32_MAX}}},
      {"b2,", {{1, 2}}},
  };
  for (const auto& c : cases) {
    SkillConfig skill;
    skill.initCondition(c.text);
    EXPECT_EQ(skill.conditions, c.conditions) << c.text;
  }
}

}  // namespace
}  // namespace kelvara
