#include "config/SpecialLevelShow.h"
#include "config/StageConfig.h"
#include "model/CampaignRules.h"
#include "screens/campaign/CampaignLayer.h"
#include "screens/campaign/WorkdayTableView.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/screens/battle/Battles.h"
#include "ui/widgets/Openers.h"

namespace kelvara {
namespace {

constexpr int32_t kFirstSilverCampaign = 1101;

void openPage(Game& game, int page) {
  openers::setEventPage(page);
  game.open(LayerId::WorkdayEvent);
}

/// On a Monday, when the silver event runs.
void openFirstCampaign(Game& game) {
  openPage(game, HubPage::Silver);
  game.tap(125, 250);
}

const WorkdayEventInfo& silver() { return *LevelInfoManager::instance().getWorkdayEventInfo(0); }

TEST(EventHub, TheStripSelectsAndScrolls) {
  Game game;
  game.setTime(1, 6);
  game.player->notices = {};
  SpecialLevelShow::instance().exchangeShop = {.starttime = 20, .endtime = 30};
  const auto makeStrip = [] { return WorkdayTableView::create({640, 131}, [](int) {}); };
  WorkdayTableView* few = makeStrip();
  EXPECT_EQ(few->cellCount(), 7);
  EXPECT_EQ(few->setSelectPage(HubPage::First), HubPage::ContinuousPay);
  EXPECT_EQ(few->setSelectPage(HubPage::GuildBoss), HubPage::GuildBoss);
  EXPECT_EQ(few->getSelectPage(), HubPage::DailyBoss);
  EXPECT_EQ(few->setSelectPage(HubPage::Level), HubPage::Level);
  EXPECT_EQ(few->getSelectPage(), HubPage::None);

  game.player->notices = {.payEventOpen = true, .levelEventOpen = true, .festivalEventOpen = true};
  SpecialLevelShow::instance().exchangeShop = {.starttime = 30, .endtime = 40};
  WorkdayTableView* all = makeStrip();
  EXPECT_EQ(all->setSelectPage(HubPage::First), HubPage::ExchangeShop);
  for (const auto& [position, offset] :
       {std::pair{2, 0}, {3, -188}, {7, -740}, {8, -878}, {10, -878}}) {
    all->scrollToPage(all->getPageId(position));
    EXPECT_EQ(all->contentOffset().x, offset) << position;
  }
}

TEST(EventHub, TabsSwitchThePageAndTheLastOneComesBack) {
  Game game(Stage::With);
  game.setTime(0, 22, 58);
  game.player->notices = {.workdayNotices = {true, false}};
  openPage(game, HubPage::Silver);
  game.photograph("hub-silver");
  EXPECT_TRUE(game.shows(silver().tip1));
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));

  game.passTime(2 * 3600);
  game.tap(125, 250);
  game.dismiss(str("E_EVENT_CLOSE"));

  game.setTime(0, 12);
  game.tap(str("TLT_EXPERIENCE"));
  game.photograph("hub-closed");
  game.open(LayerId::Mail);
  game.open(LayerId::WorkdayEvent);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));

  EventHub::openGuildBoss();
  game.settle();
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));
}

TEST(EventHub, ACampaignIsFoughtOnceAndThenWonAtOnce) {
  Game game;
  game.setTime(0, 12);
  game.arrange(makeMighty);
  const int32_t chances = dailyChances(game.role().base, silver());
  openFirstCampaign(game);
  EXPECT_EQ(oneKeyChances(game.role(), kFirstSilverCampaign), 0);
  game.tap(str("START"));
  finishBattle(game);
  ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
  EXPECT_TRUE(game.shows(strf("RESIDUE_CHANCE", formatText("{}/{}", chances - 1, chances))));
  EXPECT_EQ(oneKeyChances(game.role(), kFirstSilverCampaign + 1), 0);

  game.tap(125, 250);
  const int32_t money = game.role().base.money, price = oneKeyPrice(game.role().base, chances - 1);
  game.tap(str("ONEKEY_EVENT"));
  game.confirm(strf("ONEKEY_EVENT_COMFIRM", price));
  skipRewards(game);
  EXPECT_EQ(game.role().base.money, money - price);
  game.tap(str("START"));
  game.dismiss(str("E_BATTLE_CHANCE_NOT_ENOUGH"));

  game.tap(str("BACK"));
  game.tap(125, 250);
  game.dismiss(str("EVENT_CHANCE_NOT_ENOUGH"));
}

TEST(EventHub, AFinishedCampaignIsReset) {
  Game game(Stage::With);
  game.setTime(0, 12);
  game.arrange([](GameWorld& world) {
    world.role().campaignProgress[kFirstSilverCampaign] = {
        .id = kFirstSilverCampaign, .nextFloor = 99, .time = world.now()};
  });
  openFirstCampaign(game);
  game.tap(320, 230);
  game.photograph("hub-campaign");
  EXPECT_TRUE(game.shows(str("START")));
  EXPECT_EQ(game.role().campaignProgress[kFirstSilverCampaign].resetsUsed, 1);
}

TEST(VipStages, ShowTheTriesLeftAndLeadToTheirDetail) {
  Game game(Stage::With);
  const VipLevelInfo& table = VipLevelInfo::instance();
  const VipLevelBaseInfo& stage = table.stages.begin()->second;
  game.open(LayerId::VipLevel);
  game.photograph("vip-stages");
  EXPECT_TRUE(game.shows(strf("E_VIPLEVEL_LEFT_CHANCE", table.count, table.count)));
  game.tap(str("GUILD_INSTANCE_RULE"));
  game.tap(str("BACK"));
  game.tapInRow(stage.name, str("FIGHT"));
  EXPECT_EQ(game.layer(), LayerId::VipLevelDetail);
  EXPECT_EQ(game.player->battle.vipStageId, stage.id);
}

}  // namespace
}  // namespace kelvara
