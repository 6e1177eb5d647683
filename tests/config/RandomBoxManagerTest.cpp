#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ChestBoxManager.h"
#include "config/RandomBoxManager.h"
#include "config/SpecialEventRewardConfig.h"

namespace kelvara {
namespace {

using Numbers = std::vector<int32_t>;
using Rates = std::vector<float>;

Numbers valuesOf(const GeneralRewards& rewards) {
  Numbers values;
  for (const GeneralRewardInfo& reward : rewards.items) values.push_back(reward.value);
  return values;
}

GeneralRewardInfo reward(int32_t type, int32_t id, int32_t star = 1) {
  GeneralRewardInfo reward;
  reward.type = type;
  reward.card = {id, 1, star};
  reward.inscription.id = reward.rune.id = id;
  return reward;
}

class RandomBoxManagerTest : public testing::Test {
 protected:
  RandomBoxManagerTest() { boxes.load("boxes"); }

  TestFiles files{{{"boxes", R"(<Any>
      <RandomBoxs type="1"><Box rate="50"><Gold value="1"/><Gold value="9"/></Box>
        <Box rate="0"><Gold value="2"/></Box><Box rate="70"/><Box rate="150"><Gold value="3"/></Box>
      </RandomBoxs>
      <RandomBoxs type="2"><Box rate="1"><Card id="5" star="3"/></Box>
        <Box rate="1"><Card id="5" star="2"/></Box><Box rate="1"><Inscription id="5" value="1"/></Box>
        <Box rate="2"><Rune id="5" value="1"/></Box></RandomBoxs>
      <RandomBoxs type="1"><Box><Gold value="4"/></Box></RandomBoxs></Any>)"}}};
  RandomBoxManager boxes;
};

TEST_F(RandomBoxManagerTest, ShowsAndDrawsByWeight) {
  Rates rates;
  EXPECT_EQ(valuesOf(boxes.getRandomBoxContent(1, rates)), (Numbers{1, 2, 3, 4}));
  EXPECT_EQ(rates, (Rates{25, 0, 75, 0}));
  const Numbers drawn = valuesOf(boxes.getRandomBoxResult(1, 4000));
  EXPECT_EQ(drawn.size(), 4000u);
  EXPECT_NEAR(std::count(drawn.begin(), drawn.end(), 1), 1000, 200);
  EXPECT_NEAR(std::count(drawn.begin(), drawn.end(), 3), 3000, 200);
  EXPECT_TRUE(boxes.getRandomBoxContent(9, rates).items.empty());
  EXPECT_TRUE(boxes.getRandomBoxResult(9, 4).items.empty());
}

TEST_F(RandomBoxManagerTest, LeavesOutWhatIsExcepted) {
  const struct {
    GeneralRewardInfo except;
    Rates rates;
  } cases[] = {
      {reward(RewardType::Gold, 5), {20, 20, 20, 40}},
      {reward(RewardType::Card, 5, 3), {25, 25, 50}},
      {reward(RewardType::CardInstance, 5, 2), {25, 25, 50}},
      {reward(RewardType::Card, 5, 1), {20, 20, 20, 40}},
      {reward(RewardType::Inscription, 5), {25, 25, 50}},
      {reward(RewardType::Rune, 5), {100.f / 3, 100.f / 3, 100.f / 3}},
  };
  for (const auto& c : cases) {
    const GeneralRewards excepts{{c.except}};
    Rates rates;
    boxes.getRandomBoxContent(2, rates, &excepts);
    EXPECT_EQ(rates, c.rates) << c.except.type << ' ' << c.except.card.star;
  }
}

TEST(ChestBoxManagerTest, KeepsTheFirstChestOfEachType) {
  TestFiles files{{{"chests", R"(<Any>
      <ChestBoxs type="7"><Gold value="1"/><Gold value="2"/></ChestBoxs>
      <ChestBoxs type="7"><Gold value="3"/></ChestBoxs></Any>)"}}};
  ChestBoxManager chests;
  chests.load("chests");
  EXPECT_EQ(valuesOf(chests.getChestBoxContent(7)), (Numbers{1, 2}));
  EXPECT_EQ(valuesOf(chests.getChestBoxResult(7, 1)), Numbers{2});
  for (int32_t index : {-1, 2}) EXPECT_TRUE(chests.getChestBoxResult(7, index).items.empty());
  EXPECT_TRUE(chests.getChestBoxContent(8).items.empty());
}

TEST(SpecialEventRewardConfigTest, FindsTheListsOfEvents) {
  TestFiles files{{{"special", R"(<Any><SpecialRewardInfos type="4" id="2">
        <RewardInfo param1="6" count="1"><Gold value="1"/></RewardInfo><RewardInfo/>
      </SpecialRewardInfos><SpecialRewardInfos id="2"/></Any>)"}}};
  SpecialEventRewardConfig special;
  special.load("special");
  std::vector<EventRewardInfo> list;
  EXPECT_TRUE(special.getRewardInfos(2, list));
  ASSERT_EQ(list.size(), 2u);
  EXPECT_EQ(list[0].type, 4);
  EXPECT_EQ(list[0].param1, 6);
  EXPECT_EQ(list[0].countLimit, 1);
  EXPECT_EQ(list[1].countLimit, -1);
  EXPECT_FALSE(special.getRewardInfos(3, list));
  EXPECT_EQ(list.size(), 2u);
}

}  // namespace
}  // namespace kelvara
