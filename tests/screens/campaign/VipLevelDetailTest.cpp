#include "base/Host.h"
#include "screens/campaign/VipLevelDetailLayer.h"
#include "screens/deck/LineupLayer.h"
#include "server/Calendar.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/NotificationManager.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::Key;
using testing::SizeIs;

/// A game with its own copy of the VIP stages, which a test may change.
struct VipGame : Game {
  using Game::Game;
  Installed<VipLevelInfo> table{VipLevelInfo::instance()};
};

/// Remembers for when the last reminder was planned.
struct Reminder : Host {
  void setNotification(int32_t, bool, std::string_view, std::string_view, int64_t at) override {
    time = at;
  }
  /// Whether planning it again changes nothing.
  bool fits(const Role& role) {
    const int64_t planned = time;
    NotificationManager::notifyApFull(role.base.ap);
    return time == planned;
  }
  int64_t time = 0;
};

TEST(VipLevelDetail, AFightUsesUpAChanceAndMovesTheReminder) {
  Installed<Host, Reminder> reminder;
  VipGame game(Stage::With);
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.base().ap = 30, world.base().exp = 100'000;  // the fight brings a level, and energy
  });
  game.table->count = 1;
  game.open(LayerId::VipLevelDetail, int64_t{2});
  game.photograph("vip-stage");
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", 1)));
  game.tap(str("LINEUP"));
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(1));
  game.tap(str("COMMON_CLOSE"));

  game.tap(str("FIGHT"));
  EXPECT_TRUE(reminder->fits(game.role()));
  finishBattle(game);
  EXPECT_TRUE(reminder->fits(game.role()));
  EXPECT_EQ(game.layer(), LayerId::VipLevelDetail);
  EXPECT_TRUE(game.shows(VipLevelInfo::instance().getVipLevelInfo(2)->name));
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", 0)));
  game.tap(str("FIGHT"));
  game.dismiss(str("E_VIPLEVEL_CHANCE_NOT_ENOUGH"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::VipLevel);
}

TEST(VipLevelDetail, AfterMidnightTheFightsOfYesterdayAreRefusedOnlyOnce) {
  VipGame game;
  game.arrange([](GameWorld& world) {
    world.role().vipLevelProgress[2] = {.id = 2, .times = 3, .stamp = dayOf(world)};
  });
  game.open(LayerId::VipLevel);
  game.open(LayerId::VipLevelDetail, int64_t{2});
  game.passTime(24 * 3600);
  game.tap(str("FIGHT"));
  game.dismiss(str("E_VIPLEVEL_CHANCE_NOT_ENOUGH"));
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", 3)));
  game.tap(str("FIGHT"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(VipLevelDetail, TheWindowDecidesEverySecondOnceTheStageIsUnlocked) {
  VipGame game;
  game.table->weekstarthour = 48;
  game.table->weekendhour = 50;
  game.open(LayerId::VipLevelDetail, int64_t{2});
  for (const auto& [hour, vipLevel, closed, locked] : {std::tuple{0, 3, false, false},
                                                       {1, 2, false, true},
                                                       {2, 2, false, true},
                                                       {2, 3, true, false}}) {
    SCOPED_TRACE(hour);
    game.setTime(2, hour);
    game.role().base.vipLevel = vipLevel;
    game.stage.run(1.1f);
    EXPECT_EQ(game.shows(str("VIPLEVEL_DISABLE")), closed);
    EXPECT_EQ(game.shows(str("VIP_UNLOCK_LEVEL", 3)), locked);
    game.tap(str("LINEUP"));
    EXPECT_EQ(game.shows(str("COMMON_CLOSE")), !closed && !locked);
    if (!closed && !locked) game.tap(str("COMMON_CLOSE"));
  }
}

TEST(VipLevelDetail, ThePopupOfADropLiesAboveTheLock) {
  VipGame game;
  game.table->stages.at(3).rewardDisplay.items = {{.type = RewardType::Ginseng}};
  game.open(LayerId::VipLevelDetail, int64_t{3});
  const std::vector<std::string> before = game.texts();
  game.tap(game.all<RewardIcon>().at(0)->picture());
  const std::vector<std::string> after = game.texts();
  ASSERT_GT(after.size(), before.size());
  EXPECT_TRUE(std::equal(before.begin(), before.end(), after.begin()));
}

TEST(VipLevelDetail, TheSecondListOfDropsBeginsInTheSecondRowOrLater) {
  const auto slots = [](size_t first, size_t second) {
    VipLevelBaseInfo stage;
    stage.rewardDisplay.items = {{.type = RewardType::Gold}};
    stage.rewardDisplay2.items = {{.type = RewardType::Exp}};
    stage.rewardDisplay.items.resize(1 + first, {.type = RewardType::Money});
    stage.rewardDisplay2.items.resize(1 + second, {.type = RewardType::Money});
    return dropSlots(stage);
  };
  EXPECT_THAT(slots(2, 3), ElementsAre(Key(0), Key(1), Key(4), Key(5), Key(6)));
  EXPECT_THAT(slots(5, 1), ElementsAre(Key(0), Key(1), Key(2), Key(3), Key(4), Key(5)));
}

}  // namespace
}  // namespace kelvara
