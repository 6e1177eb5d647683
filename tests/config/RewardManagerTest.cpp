#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "TestFiles.h"
#include "base/Clock.h"
#include "base/Settings.h"
#include "config/ConfigManager.h"
#include "config/GuildConfig.h"
#include "config/LevelInfoManager.h"
#include "config/RewardManager.h"
#include "model/ClientInfoManager.h"
#include "tests/base/Channel.h"

namespace kelvara {
namespace {

/// A player of level 30 who has done a little of everything, at noon of 6 May.
class RewardManagerTest : public testing::Test {
 protected:
  RewardManagerTest() {
    setenv("TZ", "UTC0", 1);
    tzset();
    clock->now = DateTime(2024, 5, 6, 12, 0, 0).getTime_t();
    config->loadCardConfig("cards");
    LevelInfoManager::instance().load("levels");
    GuildConfig::instance().load("guild");
    ClientInfoManager::instance().notices.shareTime = DateTime::now();

    role.base.level = 30;
    role.base.vipLevel = 3;
    role.base.loginDays = 5;
    role.base.totalLoginDays = 12;
    role.base.vipRecharge = 60;
    role.base.inviteEntered = 1;
    role.base.moneyCardDraws = 7;
    role.base.botState = 2;
    role.base.monthCardEnd = DateTime::now();
    role.base.seasonCardEnd = DateTime::now().addSeconds(-1);
    role.cards = {
        {1, card(1, 3, 10)}, {2, card(1, 4, 9)}, {3, card(1, 5, 20)}, {4, card(2, 5, 20)}};
    role.strategies[1].level = 5;
    role.strategies[2].level = 9;
    role.levelProgress[1].cleared = {1, 1, 0};
    role.levelProgress[1].exploreCount = 2;
    role.levelProgress[3].cleared = {0, 1, 1};
    role.levelProgress[3].exploreCount = 3;
    role.campaignProgress[1].rewardCounter = 4;
    role.invite.levels[0].players = 2;
    role.guideCards = {1, 2, 3};
    guild.id = 1;
    guild.level = 2;
    guild.welfare = {0, 0, 0, 100, 0};
  }

  static Card card(int32_t id, int32_t stars, int32_t level) {
    Card card;
    card.id = id;
    card.stars = stars;
    card.level = level;
    return card;
  }

  /// A rule of that kind with id 1. Each of `entries` holds the attributes of one entry.
  const Reward& rule(const char* kind, const std::vector<std::string>& entries) {
    std::string text = fmt::format("<Any><{} id='1'>", kind);
    for (const std::string& params : entries)
      text += fmt::format(
          "<RewardInfo reward='r' {}><Money value='5'/><Ticket value='7'/></RewardInfo>", params);
    files["rewards"] = text + fmt::format("</{}></Any>", kind);
    rewards.load("rewards");
    return *rewards.getRewardById(1);
  }
  void claim(const char* indexes, const DateTime& time) {
    role.rewardProgress[1] = {1, {indexes}, time};
  }
  int32_t nextToReceive(const Reward& reward) {
    RewardInfo info;
    return reward.getNextEnableReceiveRewardInfo(role, guild, info) ? info.index : -1;
  }
  int32_t shownAsReceived(const Reward& reward) {
    RewardInfo info;
    return reward.getNextHasAchievedRewardInfo(role, guild, info) && info.achieved ? info.index
                                                                                   : -1;
  }

  TestFiles files{{
      {"cards", R"(<CardRoot><C ID="1" Rare="4"/><C ID="2" Rare="3"/></CardRoot>)"},
      {"levels", R"(<Any><BattleField bfid="8"><BattleId id="1"/><BattleId id="2"/></BattleField>
        <Story id="1"/><Story id="2"/><Story id="3"/></Any>)"},
      {"guild", R"(<Any><Contribute id="4" unlock="2"><Level level="1"/><Level level="2" exp="100"/>
        </Contribute></Any>)"},
  }};
  Installed<Clock, SteppedClock> clock;
  Installed<ServerClock> server;
  Installed<Settings> settings;
  Installed<Surroundings, Channel> channel;
  Installed<ConfigManager> config;
  Installed<LevelInfoManager> levels;
  Installed<GuildConfig> guilds;
  Installed<ClientInfoManager> client;
  RewardManager rewards;
  Role role;
  Guild guild;
};

TEST_F(RewardManagerTest, GivesWhatWasReached) {
  const struct {
    const char *kind, *missed, *reached, *progress;
  } cases[] = {
      {"DailyMaxLevelReward", "param1='31'", "param1='30'", ""},
      {"DailyVipReward", "param1='2'", "param1='3'", ""},
      {"GuildGiftReward", "param1='1'", "param1='2'", ""},
      {"MonthLoginReward", "param1='5' param2='6'", "param1='5' param2='5'", "5/5"},
      {"TotalLoginReward", "param1='13'", "param1='12'", "12/12"},
      {"PlayerLevelReward", "param1='31'", "param1='30'", "30"},
      {"CardGatherReward", "param1='4' param2='4' param3='10' param4='2'",
       "param1='4' param2='3' param3='10' param4='2'", "2/2"},
      {"StrategyGatherReward", "param1='6' param2='2'", "param1='5' param2='2'", "2/2"},
      {"LevelPassReward", "param1='8' param2='3'", "param1='8' param2='2'", "2/2"},
      {"PlayerStarsReward", "param1='5'", "param1='4'", "4"},
      {"PlayerExploreReward", "param1='6'", "param1='5'", "5/5"},
      {"PlayerCompaignReward", "param1='5'", "param1='4'", "4/4"},
      {"PlayerPayReward", "param1='601'", "param1='600'", "600"},
      {"PlayerInviteCountReward", "param1='3'", "param1='2'", "2/2"},
      {"CardGuideReward", "param1='4'", "param1='3'", "3"},
      {"BuyCardReward", "param1='8'", "param1='7'", "7"},
  };
  for (const auto& c : cases) {
    const Reward& reward = rule(c.kind, {c.missed, c.reached});
    EXPECT_EQ(nextToReceive(reward), 1) << c.kind;
    RewardInfo info;
    ASSERT_TRUE(reward.getRewardInfo(role, 1, info));
    EXPECT_EQ(reward.getProgressStr(role, info), c.progress) << c.kind;
  }
  const Reward& nowhere = rule("LevelPassReward", {"param1='9'"});
  EXPECT_EQ(nextToReceive(nowhere), -1);
  RewardInfo info;
  nowhere.getRewardInfo(role, 0, info);
  EXPECT_EQ(nowhere.getProgressStr(role, info), "");
}

TEST_F(RewardManagerTest, AsksForStatesThatPass) {
  const struct {
    const char* kind;
    std::function<void()> end;
  } cases[] = {
      {"DailyShareReward", [&] { client->notices.shareTime = DateTime::now().addDays(-1); }},
      {"MonthGiftReward", [&] { role.base.monthCardEnd = role.base.seasonCardEnd; }},
      {"BotReward", [&] { role.base.botState = 1; }},
      {"PlayerInvitedReward", [&] { role.base.inviteEntered = 0; }},
      {"GuildGiftReward", [&] { guild.level = 1; }},
  };
  for (const auto& c : cases) {
    const Reward& reward = rule(c.kind, {"param1='2'"});
    EXPECT_EQ(nextToReceive(reward), 0) << c.kind;
    c.end();
    EXPECT_EQ(nextToReceive(reward), -1) << c.kind;
  }
  EXPECT_EQ(nextToReceive(rule("SeasonGiftReward", {""})), -1);
  guild.level = 2, guild.id = 0;
  EXPECT_EQ(nextToReceive(rule("GuildGiftReward", {"param1='2'"})), -1) << "there is no guild";
}

TEST_F(RewardManagerTest, ClaimsCloseAnEntryOrTheDay) {
  const Reward& once = rule("PlayerInvitedReward", {"", ""});
  claim("0", DateTime::now());
  EXPECT_EQ(nextToReceive(once), 1);
  EXPECT_EQ(shownAsReceived(once), 0);

  const Reward& daily = rule("DailyVipReward", {"param1='3'", "param1='3'"});
  EXPECT_EQ(nextToReceive(daily), -1);
  EXPECT_EQ(shownAsReceived(daily), 0);
  clock->now += 12 * 3600;
  EXPECT_EQ(nextToReceive(daily), 0);
  EXPECT_EQ(shownAsReceived(daily), -1);

  const Reward& silent = rule("PlayerLevelReward", {""});
  RewardInfo info;
  EXPECT_FALSE(silent.getNextHasAchievedRewardInfo(role, guild, info));
  EXPECT_EQ(info, RewardInfo()) << "pages leave out a rule that never shows received entries";
}

TEST_F(RewardManagerTest, CountsTheDaysOfThisMonth) {
  const Reward& days = rule("MonthLoginReward", {"param1='4' param2='1'", "param1='5' param2='5'",
                                                 "param1='4' param2='2'", "param1='5' param2='6'"});
  RewardInfo info;
  EXPECT_TRUE(days.getRewardInfo(role, 1, info));
  EXPECT_EQ(info.param2, 6);
  EXPECT_FALSE(days.getRewardInfo(role, 2, info));
  EXPECT_EQ(nextToReceive(days), 0);
  claim("0", DateTime::now());
  EXPECT_EQ(nextToReceive(days), -1);
  EXPECT_EQ(shownAsReceived(days), 0);
  role.base.loginDays = 6;
  EXPECT_EQ(nextToReceive(days), 1);
  EXPECT_EQ(shownAsReceived(days), -1);
  clock->now += 30 * 86400;
  EXPECT_EQ(nextToReceive(days), -1);
}

TEST_F(RewardManagerTest, PaysGoldForEachLevelOrStar) {
  const struct {
    const char* kind;
    int32_t value, secondType;
  } cases[] = {{"DailyLevelReward", 150, RewardType::Gold},
               {"DailyStarsReward", 20, RewardType::Ticket}};
  for (const auto& c : cases) {
    RewardInfo info;
    rule(c.kind, {""}).getRewardInfo(role, 0, info);
    EXPECT_EQ(info.getRewards()[0].type, RewardType::Gold);
    EXPECT_EQ(info.getRewards()[0].value, c.value);
    EXPECT_EQ(info.getRewards()[0].valueMax, c.value);
    EXPECT_EQ(info.getRewards()[1].type, c.secondType);
    EXPECT_EQ(info.getRewards()[1].value, 7);
  }
}

TEST_F(RewardManagerTest, ThanksForAReviewFromLevel10) {
  const Reward& review = rule("CommentReward", {""});
  EXPECT_EQ(nextToReceive(review), -1);
  settings->set(stored::kAppCommentState, 1);
  EXPECT_EQ(nextToReceive(review), 0);
  channel->type = 10003;
  EXPECT_EQ(nextToReceive(review), -1);
  channel->type = 10002;
  role.base.level = 9;
  EXPECT_EQ(nextToReceive(review), -1);
  role.base.level = 10;
  EXPECT_EQ(nextToReceive(review), -1) << "the check below level 10 has reset the review";
  claim("0", DateTime::now());
  EXPECT_EQ(shownAsReceived(review), 0);
}

TEST_F(RewardManagerTest, ListsWhatAllRulesOffer) {
  files["rewards"] = R"(<Any>
      <PlayerLevelReward id="9" title="a"><RewardInfo param1="1"><Gold/></RewardInfo>
        <RewardInfo param1="2"><Gold/></RewardInfo></PlayerLevelReward>
      <PlayerLevelReward id="10"><RewardInfo/></PlayerLevelReward>
      <PlayerLevelReward id="10"><RewardInfo><Gold/></RewardInfo></PlayerLevelReward>
      <PlayerLevelReward id="9"><RewardInfo vip="4"><Gold/></RewardInfo></PlayerLevelReward>
      <playerlevelreward id="11"><RewardInfo><Gold/></RewardInfo></playerlevelreward>
      <PlayerLevelReward id="12"/></Any>)";
  rewards.load("rewards");
  std::set<int32_t> keys;
  rewards.getAllUnlockedReward(role, guild, keys);
  EXPECT_EQ(keys, (std::set<int32_t>{589824, 589825, 655360}));
  std::vector<RewardInfo> next(9);
  rewards.checkAllNextReward(role, guild, next);
  EXPECT_EQ(next.size(), 3u);

  RewardInfo info;
  EXPECT_EQ(rewards.getRewardById(9)->title, "a");
  EXPECT_EQ(rewards.getRewardById(11), nullptr);
  EXPECT_NE(rewards.getRewardById(12), nullptr);
  EXPECT_TRUE(rewards.enableReceiveReward(role, guild, 9, 1, info));
  EXPECT_EQ(info.param1, 2);
  EXPECT_FALSE(rewards.getRewardInfo(role, 9, 2, info));
  EXPECT_FALSE(rewards.getRewardInfo(role, 9, -1, info));
  EXPECT_FALSE(rewards.getRewardInfo(role, 11, 0, info));

  rewards.load("missing");
  EXPECT_EQ(rewards.getRewardById(9), nullptr);
}

TEST(RewardInfo, IsKnownByItsConditionAlone) {
  const RewardInfo entry{.index = 1, .require = "Reach level 5", .param1 = 5, .vip = 2};
  EXPECT_EQ(entry, RewardInfo{.param1 = 5});
  for (const auto param :
       {&RewardInfo::param1, &RewardInfo::param2, &RewardInfo::param3, &RewardInfo::param4}) {
    RewardInfo other = entry;
    ++(other.*param);
    EXPECT_NE(entry, other);
  }
}

}  // namespace
}  // namespace kelvara
