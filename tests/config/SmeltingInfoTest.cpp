#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Clock.h"
#include "config/ConfigManager.h"
#include "config/InviteConfig.h"
#include "config/SmeltingInfo.h"

namespace kelvara {
namespace {

TEST(SmeltingInfoTest, ValuesCardsAndExchangesThem) {
  TestFiles files{{
      {"cards", R"(<CardRoot><C ID="1" Rare="4"/><C ID="2" Rare="4" type="1"/><C ID="3" Rare="5"/>
        </CardRoot>)"},
      {"smelting", R"(<Any d="1" c="2" b="3" a="4" s="5">
        <CardExchange cardid="7" cost="1" starttime="2024-05-07-00-00-00"/>
        <CardExchange cardid="7" cost="2" starttime="" endtime="2024-05-07-00-00-00"/>
        <CardExchange cardid="8" cost="3"/></Any>)"},
  }};
  Installed<ConfigManager> config;
  config->loadCardConfig("cards");
  SmeltingInfo smelting;
  smelting.load("smelting");
  EXPECT_EQ(smelting.getCardSmeltingValue(1, 2), 10);
  for (int32_t worthless : {2, 3, 4}) EXPECT_EQ(smelting.getCardSmeltingValue(worthless, 2), 0);

  Installed<Clock, SteppedClock> clock(DateTime(2024, 5, 6, 23, 59, 59).getTime_t());
  Installed<ServerClock> server;
  const auto costs = [&] {
    std::vector<SmeltingCardExchange> exchanges(1);
    smelting.getCurrentList(exchanges);
    std::vector<int32_t> costs;
    for (const SmeltingCardExchange& exchange : exchanges) costs.push_back(exchange.cost);
    return costs;
  };
  EXPECT_EQ(costs(), (std::vector{2, 3}));
  ++clock->now;
  EXPECT_EQ(costs(), (std::vector{1, 3}));
  SmeltingCardExchange exchange;
  EXPECT_TRUE(smelting.getCurrent(7, exchange));
  EXPECT_EQ(exchange.cost, 1);
  EXPECT_FALSE(smelting.getCurrent(9, exchange));
  clock->now = DateTime(2030, 1, 1, 0, 0, 0).getTime_t();
  EXPECT_TRUE(costs().empty());
}

TEST(InviteConfigTest, KeepsTheLastOfEachIndex) {
  TestFiles files{{{"invite", R"(<Any><PlayerLevel id="10" Title="early"/>
      <PlayerLevel id="10" Title="Ten"><Reward Index="1" Desc="early"/>
        <Reward Index="1" PlayerNumber="3" Desc="Three"><Money value="50"/></Reward>
      </PlayerLevel></Any>)"}}};
  InviteConfig invite;
  invite.levels[20];
  invite.load("invite");
  ASSERT_EQ(invite.levels.size(), 1u);
  EXPECT_EQ(invite.levels[10].Title, "Ten");
  const InviteReward& reward = invite.levels[10].rewards.at(1);
  EXPECT_EQ(reward.PlayerNumber, 3);
  EXPECT_EQ(reward.Desc, "Three");
  ASSERT_EQ(reward.rewardCount(), 1);
  EXPECT_EQ(reward.getReward(0).value, 50);
}

}  // namespace
}  // namespace kelvara
