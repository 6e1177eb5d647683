#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/CardPool.h"
#include "config/InsLuckyInfo.h"

namespace kelvara {
namespace {

using Ids = std::vector<int32_t>;

TEST(CardPoolTest, KeepsTheFirstPoolOfEachType) {
  TestFiles files{{{"pool", R"(<Any><Abandon><Card id="1"/></Abandon><NotCopyable><Card id="2"/>
      </NotCopyable><Broadcast><Card id="3"/></Broadcast>
      <Conjure type="10"><Card id="9"/><Card id="8"/><Card id="9"/></Conjure>
      <Conjure type="10"><Card id="7"/></Conjure><Rog type="1"><Card id="6"/></Rog>
      <EntireCompete type="2"><Card id="5"/></EntireCompete></Any>)"}}};
  CardPool pool;
  EXPECT_TRUE(pool.Load("pool"));
  EXPECT_TRUE(pool.isAbandonCard(1) && pool.isNotCopyableCard(2) && pool.isBroadcastCard(3));
  EXPECT_FALSE(pool.isAbandonCard(2) || pool.isNotCopyableCard(3) || pool.isBroadcastCard(1));
  EXPECT_EQ(pool.getConjureCards(10), (Ids{9, 8, 9}));
  EXPECT_EQ(pool.getRogCards(1), Ids{6});
  EXPECT_EQ(pool.getEntireCards(2), Ids{5});
  EXPECT_EQ(pool.getRogCards(2), Ids{});

  EXPECT_FALSE(pool.Load("missing"));
  EXPECT_FALSE(pool.isAbandonCard(1));
  EXPECT_EQ(pool.getConjureCards(10), Ids{});
}

TEST(InsLuckyInfoTest, DrawsByWeight) {
  TestFiles files{{{"lucky", R"(<Any><LuckyValue value="500"><Ins value="20" pr="3"/>
      <Ins value="10" pr="1"/><Ins value="20" pr="9"/><Ins value="30" pr="0"/></LuckyValue>
      <InsList><Ins id="4"/><Ins id="2"/></InsList></Any>)"}}};
  InsLuckyInfo lucky;
  lucky.Load("lucky");
  EXPECT_EQ(lucky.getLuckyValue(), 500);
  EXPECT_EQ(lucky.inscriptions(), (Ids{4, 2}));
  const Ids drawn = lucky.getRandomLucky(4000);
  const auto tens = std::count(drawn.begin(), drawn.end(), 10);
  EXPECT_NEAR(tens, 1000, 200);
  EXPECT_EQ(std::count(drawn.begin(), drawn.end(), 20), 4000 - tens);

  files["lucky"] = R"(<Any><LuckyValue><Ins value="20"/></LuckyValue></Any>)";
  lucky.Load("lucky");
  EXPECT_EQ(lucky.getRandomLucky(), 0);
  EXPECT_TRUE(lucky.inscriptions().empty());
}

}  // namespace
}  // namespace kelvara
