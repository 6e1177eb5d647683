#include <gtest/gtest.h>

#include "config/LevelDifficulty.h"

namespace kelvara {
namespace {

template <class Record>
Record readFrom(const char* text) {
  tinyxml2::XMLDocument document;
  document.Parse(text);
  Record record;
  record.read(document);
  return record;
}

TEST(LevelDifficulty, ReadsABattle) {
  const auto battle = readFrom<LevelDifficulty>(R"(
    <Difficulty desc="d" name="n" ap="1" icon="2" level="3" StrategyID="4" StrategyLevel="5"
                BackGround="6" AI="7">
      <Battle><Card id="5"/><Card/></Battle>
      <Condition type="1" param1="2"/><Condition type="3" param3="4"/>
      <SpecialInfo><Dialog id="8"/></SpecialInfo>
      <Reward><Gold value="9"/></Reward><FirstReward><Money/><Gold/></FirstReward>
    </Difficulty>)");
  EXPECT_EQ(battle.desc + battle.name, "dn");
  EXPECT_EQ(battle.HP, 0);
  EXPECT_EQ((std::vector{battle.ap, battle.icon, battle.level, battle.StrategyID,
                         battle.StrategyLevel, battle.BackGround, battle.AI}),
            (std::vector{1, 2, 3, 4, 5, 6, 7}));
  EXPECT_EQ(battle.conditions, (std::vector<LevelCondition>{{1, 2, 0, 0}, {3, 0, 0, 4}}));
  EXPECT_EQ(battle.special.dialogId, 8);
  EXPECT_EQ(battle.reward.items.size(), 1u);
  EXPECT_EQ(battle.firstReward.items.size(), 2u);

  // Only a slot whose element names no card keeps level and star 1.
  const CardLevelInfo fixed{5, 0, 0, 0, CardLevelInfo::Fixed, {}, {}};
  const CardLevelInfo open{0, 1, 1, 0, CardLevelInfo::RandomCard, {}, {}};
  EXPECT_EQ(battle.battle.cards, (std::vector{fixed, open}));
}

TEST(LevelDifficulty, DrawsWhatIsRandomAboutACard) {
  constexpr char kCards[] = R"(<Card><RandomCard id="1" level="11" star="2" ins="3" rate="1"/>
      <RandomCard id="2"/><RandomCard id="3" level="13" rate="3"/></Card>)";
  constexpr char kInscriptions[] =
      R"(<Card id="9" ins="5"><Inscription id="1" rate="1"/><Inscription id="2" rate="2"/></Card>)";
  struct Case {
    const char* card;
    int32_t roll, id, level, ins;
  };
  const Case cases[] = {
      {kCards, 0, 1, 11, 3},
      {kCards, 5, 1, 11, 3},
      {kCards, 2, 3, 13, 0},
      {kCards, 7, 3, 13, 0},
      {kInscriptions, 1, 9, 0, 1},
      {kInscriptions, 2, 9, 0, 2},
      {R"(<Card><RandomCard id="1"/></Card>)", 2, 0, 1, 0},
      {R"(<Card/>)", 2, 0, 1, 0},
      {R"(<Card id="9" ins="5"/>)", 2, 9, 0, 5},
  };
  for (const Case& c : cases) {
    auto card = readFrom<CardLevelInfo>(c.card);
    card.getCard(c.roll);
    EXPECT_EQ((std::vector{card.id, card.level, card.ins}), (std::vector{c.id, c.level, c.ins}))
        << c.card << c.roll;
  }
}

TEST(LevelDifficulty, ReadsALevelReward) {
  const auto reward = readFrom<LevelReward>(R"(<Reward gold="1" exp="2" pts="3"><Card id="4"/>
      <Strategy id="5" amount="6"/><Strategy id="7"/></Reward>)");
  EXPECT_EQ(reward.pts, 3);
  EXPECT_EQ(reward.cards.size(), 1u);
  EXPECT_EQ(reward.strategies, (std::vector<StrategyLevelInfo>{{5, 6}, {7, 0}}));
}

}  // namespace
}  // namespace kelvara
