#include "app/AppUtils.h"
#include "config/XmlTable.h"
#include "net/messages/InviteMessages.h"
#include "net/messages/RewardMessages.h"
#include "screens/Openers.h"
#include "screens/rewards/GiftCodeLayer.h"
#include "screens/rewards/LoginRewardLayer.h"
#include "screens/rewards/RewardPages.h"
#include "screens/rewards/RewardRules.h"
#include "server/Guilds.h"
#include "tests/game/Rewards.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/TabbedLayer.h"

namespace kelvara {
namespace {

constexpr int64_t kDay = 86400;
constexpr const char* kDot = "UI/MainMenu/NotificationBak.png";

void comeBackAfter(Game& game, int64_t days) {
  game.open(LayerId::Menu);
  game.passTime(days * kDay);
  game.arrange([](GameWorld&) {});
  game.open(LayerId::Reward);
}

void receive(Game& game, const std::string& rowText) {
  game.tapInRow(rowText, str("REWARD_RECEIVE"));
  skipRewards(game);
}

/// Marks everything that these rules give as claimed today.
void claimAll(GameWorld& world, std::initializer_list<int32_t> rules) {
  for (const int32_t id : rules) {
    Progress& progress = world.role().rewardProgress[id] = {.id = id, .time = world.now()};
    for (int32_t index = 0; index < 40; ++index) progress.claimed.addReceiveIndex(index);
  }
}

TEST(Rewards, TheGiftsOfADayAreClaimedOnceAndComeBackOnTheNext) {
  Game game(Stage::With);
  const RoleBase before = game.role().base;
  game.open(LayerId::Reward);
  game.photograph("rewards-daily");
  receive(game, "VIP level 3");
  EXPECT_EQ(game.sent<MessageReceiveReward>().at(0).index, 2);
  EXPECT_EQ(game.role().base.money, before.money + 15);
  EXPECT_EQ(game.sprites("UI/BonusMenu/tag_get.png").size(), 1u);

  const size_t dots = game.sprites(kDot).size();
  game.stage.drag({300, 200}, {300, 700});
  receive(game, "Day 1");
  EXPECT_TRUE(game.shows("Day 1")) << "the list stays where it is";
  EXPECT_EQ(game.sprites(kDot).size(), dots - 1);

  comeBackAfter(game, 1);
  const int32_t pills = game.role().base.apPill;
  receive(game, "Day 2");
  EXPECT_EQ(game.role().base.apPill, pills + 2) << "the gift is doubled from VIP level 1 on";
  game.tap(str("MONTH_LOGIN_REWARD"));
  game.photograph("rewards-calendar");
  EXPECT_TRUE(game.shows(strf("LOGIN_COUNT", 2)));
  EXPECT_EQ(game.sprites("UI/Common/gou.png").size(), 2u);
  game.tap(str("CONFIRM"));
  EXPECT_TRUE(game.all<LoginRewardLayer>().empty());
  EXPECT_EQ(game.role().rewardProgress, game.serverRole().rewardProgress);

  comeBackAfter(game, 30);
  EXPECT_EQ(game.role().base.loginDays, 1);
  EXPECT_EQ(game.role().base.totalLoginDays, 3);
  receive(game, "Day 1");
}

TEST(Rewards, ATapOnTheOpenTabShowsItsPageAnew) {
  constexpr const char* kClaimed = "UI/BonusMenu/tag_get.png";
  Game game;
  game.arrange([](GameWorld& world) { world.base().monthCardEnd = world.now().addHours(1); });
  game.open(LayerId::Reward);
  receive(game, "Monthly pass");
  game.passTime(2 * 3600);
  game.tap(60, 900);  // the first tab
  ASSERT_EQ(game.sprites(kClaimed).size(), 1u) << "the pass has ended, but its gift was claimed";
  game.passTime(kDay);
  game.tap(60, 900);
  EXPECT_TRUE(game.sprites(kClaimed).empty());
}

TEST(Rewards, OneThatWasEarnedForYesterdayIsGoneAtATap) {
  Game game;
  game.arrange([](GameWorld& world) {
    claimAll(world, {RewardId::Calendar});
    world.base().vipLevel = 0;
  });
  game.player->notices.shareTime = DateTime::now();
  game.open(LayerId::Reward);
  game.stage.drag({300, 200}, {300, 700});
  const size_t dots = game.sprites(kDot).size();
  game.passTime(kDay);
  game.tap(str("REWARD_RECEIVE"));
  EXPECT_FALSE(game.shows(str("REWARD_RECEIVE")));
  EXPECT_EQ(game.sprites(kDot).size(), dots - 1);
}

TEST(Rewards, ADayMayBringSeveralThingsOfAnyKind) {
  Game game(Stage::With);
  Installed<RewardManager> rules;
  game.files.write("rules.xml", R"(<Rewards><MonthLoginReward id="9">
      <RewardInfo require="Today" param1="11" param2="1"><Token value="5"/></RewardInfo>
      <RewardInfo require="Today" param1="11" param2="1"><Crystal value="3"/></RewardInfo>
      </MonthLoginReward></Rewards>)");
  rules->load("rules.xml");
  const int32_t crystals = game.role().base.crystal;
  game.open(LayerId::Reward);
  receive(game, "Today");
  receive(game, "Today");
  EXPECT_EQ(game.role().base.crystal, crystals + 3);
  game.tap(str("MONTH_LOGIN_REWARD"));
  game.photograph("rewards-calendar-goods");
  EXPECT_THAT(game.texts(), testing::IsSupersetOf({"tokens x5", "crystals x3"}));
}

TEST(Rewards, TheFirstLoginOfADayHasTheCalendarShownOnce) {
  Game game;
  const auto flag = [](GameWorld& world) { return world.player.showLoginReward; };
  game.player->login.showLoginReward = game.server.with(flag);
  game.open(LayerId::Main);
  ASSERT_EQ(game.all<LoginRewardLayer>().size(), 1u);
  game.tap(str("CONFIRM"));
  comeBackAfter(game, 0);
  game.open(LayerId::Main);
  EXPECT_TRUE(game.all<LoginRewardLayer>().empty());
  EXPECT_FALSE(game.server.with(flag));
}

TEST(Rewards, OpensOnTheFirstPageWithADot) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    claimAll(world, {RewardId::Vip, RewardId::Calendar, RewardId::Levels, RewardId::Stars,
                     RewardId::Collection});
    world.base().totalLoginDays = 2;
  });
  game.open(LayerId::Reward);
  game.photograph("rewards-list");
  EXPECT_EQ(game.sprites(kDot).size(), 1u);
  EXPECT_TRUE(game.shows(str("TLT_AWDLOGIN")));
  EXPECT_FALSE(game.shows(str("TLT_AWDACV")));

  game.server.refuseNext("E_REWARD_CANNOT_RECEIVE"_code);
  game.tap(str("REWARD_RECEIVE"));
  game.dismiss(str("E_REWARD_CANNOT_RECEIVE"));
  receive(game, "Play on 2 days (2/2)");
  EXPECT_FALSE(game.shows("Play on 2 days (2/2)"));
  EXPECT_TRUE(game.shows("Play on 3 days (2/3)"));
  EXPECT_TRUE(game.sprites(kDot).empty());

  std::vector<RewardInfo> left;
  RewardManager::instance().checkAllNextReward(game.role(), {}, left);
  EXPECT_TRUE(left.empty()) << "without a dot here the main screen has no badge";
}

TEST(Rewards, AListOpensWithWhatCanBeReceivedWhereverItWasLeft) {
  Game game;
  game.arrange([](GameWorld& world) { claimAll(world, {RewardId::Vip, RewardId::Calendar}); });
  game.open(LayerId::Reward);
  const std::vector<std::string> first = game.texts();
  game.stage.drag({300, 200}, {300, 700});
  game.settle();
  EXPECT_NE(game.texts(), first);
  game.open(LayerId::Menu);
  game.open(LayerId::Reward);
  EXPECT_EQ(game.texts(), first);
}

// Any rule with something to receive lights the main screen's badge.
TEST(Rewards, EveryRuleOfTheSampleCanBeClaimedOnSomePage) {
  Game game;
  game.open(LayerId::Reward);
  std::vector<std::string> listed;
  for (int page = 1; page <= 6; ++page) {
    game.all<TabbedLayer>().at(0)->setPage(page);
    game.settle();
    std::ranges::copy(game.texts(), std::back_inserter(listed));
  }
  const std::vector<SignInRow> daily = signInRows(game.role(), {});
  for (const XmlFile file("config/Rewards.xml"); const XmlElement& rule : file.children()) {
    const int32_t id = rule.number("id");
    if (std::ranges::count(daily, id, [](const SignInRow& row) { return row.rule->id; })) continue;
    const std::string first(rule.child("RewardInfo").text("require"));
    EXPECT_THAT(listed, testing::Contains(testing::StartsWith(first))) << "rule " << id;
  }
}

TEST(Rewards, RestrictedBeginnersSeeTwoTabs) {
  for (const int32_t level : {20, 21}) {
    Game game;
    game.role().base.level = level;
    game.player->login.restrictedMode = 1;
    game.open(LayerId::Reward);
    EXPECT_TRUE(game.shows(str("TLT_AWDLV")));
    EXPECT_EQ(game.shows(str("TLT_AWDMSN")), level == 21);
  }
}

TEST(Rewards, TheMainScreenCountsNoneWhosePageABeginnerLacks) {
  for (const bool restricted : {false, true}) {
    Game game;
    game.arrange([](GameWorld& world) {
      claimAll(world, {RewardId::Vip, RewardId::Calendar, RewardId::Levels});
      world.base().level = 20;
    });
    game.player->login.restrictedMode = restricted;
    game.open(LayerId::Main);
    game.stage.run(2);  // until the buttons have slid in
    const Node* entrance = game.stage.find(TextStrings::getTitle("tlt_jiangli"))->parent();
    EXPECT_EQ(std::ranges::count(game.sprites(kDot), entrance, &Node::parent), !restricted);
    game.open(LayerId::Reward);
    EXPECT_EQ(game.sprites(kDot).empty(), restricted);
  }
}

TEST(Rewards, AReviewIsRewardedAfterTheWayBackAndItsRowGoes) {
  Game game;
  game.open(LayerId::Reward);
  game.stage.drag({300, 160}, {300, 740});
  game.stage.run(1);
  game.role().base.level = 9;
  game.tap(str("APPCOMMENT"));
  game.dismiss(str("ERROR_APPCOMMENT"));
  game.role().base.level = 65;
  game.tap(str("APPCOMMENT"));
  AppUtils::postEnterForegroundNotification();
  game.stage.run(1.1f);
  EXPECT_FALSE(game.player->notices.reviewPending);
  receive(game, "Write a review");
  EXPECT_THAT(game.texts(), testing::Not(testing::Contains("Write a review")));
}

TEST(Rewards, TheGuildsGiftIsThatOfItsHall) {
  Game game;
  game.arrange([&](GameWorld& world) {
    Guild& guild = joinGuild(world).guild;
    guild.level = 99;
    guild.welfare[3] = 1'000'000'000;
    game.guild->guild = guild;
  });
  game.open(LayerId::Reward);
  receive(game, "Hall of Gifts 3");
  EXPECT_EQ(game.sent<MessageReceiveReward>().at(0).reward, RewardId::GuildGift);
  EXPECT_EQ(game.sprites("UI/BonusMenu/tag_get.png").size(), 1u);
}

TEST(Rewards, GiftsThatThePlayerDoesNotGetNameNoLevel) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().vipLevel = 0; });
  game.open(LayerId::Reward);
  EXPECT_THAT(game.texts(),
              testing::IsSupersetOf({"A gift for VIPs", "The guild's Hall of Gifts"}));
}

TEST(GiftCode, IsRedeemedOnceAndThePopupStays) {
  Game game(Stage::With);
  game.open(LayerId::Menu);
  UICommon::getLayer(LayerId::Menu)->addChild(openers::giftCode());
  const int32_t money = game.role().base.money;
  game.tap(str("CONFIRM"));
  EXPECT_TRUE(game.sent<MessageGiftCode>().empty());

  game.tap(320, 470);
  game.stage.type("WELCOME\n");
  game.photograph("gift-code");
  game.tap(str("CONFIRM"));
  skipRewards(game);
  EXPECT_EQ(game.role().base.money, money + 100);
  game.tap(str("CONFIRM"));
  game.dismiss(str("E_GIFT_CODE_USED"));
  game.tap(100, 480);
  EXPECT_EQ(game.all<GiftCodeLayer>().size(), 1u);
  game.tap(320, 200);
  EXPECT_TRUE(game.all<GiftCodeLayer>().empty());
}

}  // namespace
}  // namespace kelvara
