#include "config/SpecialLevelShow.h"
#include "config/StageConfig.h"
#include "config/Tables.h"
#include "model/CampaignRules.h"
#include "net/messages/CampaignMessages.h"
#include "screens/boss/BossLayer.h"
#include "screens/campaign/CampaignLayer.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "screens/campaign/WorkdayLayer.h"
#include "screens/campaign/WorkdayTableView.h"
#include "screens/pvp/WeekendPVPLayer.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/screens/battle/Battles.h"
#include "ui/kit/CustomTableViewCell.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

constexpr int32_t kFirstSilverCampaign = 1101;

/// Needs a day with the silver event, such as Monday.
void openFirstCampaign(Game& game) {
  game.openPage(HubPage::Silver);
  game.tapInRow("I", str("CHALLENGE"));
}

int litTab(Game& game) { return game.all<WorkdayTableView>().at(0)->getSelectPage(); }

std::vector<int> badgedPages(Game& game) {
  std::vector<int> pages;
  for (Sprite* badge : game.sprites("UI/MainMenu/NotificationBak.png"))
    if (auto* tab = dynamic_cast<CustomTableViewCell*>(badge->parent()))
      pages.push_back(tab->getCellId());
  return pages;
}

template <class Page>
bool showsPage(Game& game) {
  return game.all<Page>().size() == 1;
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
  all->scrollToPage(HubPage::GuildBoss);
  EXPECT_EQ(all->contentOffset().x, 0);
}

TEST(EventHub, TabsSwitchThePageAndTheLastOneComesBack) {
  Game game(Stage::With);
  game.setTime(0, 22, 58);
  game.openPage(HubPage::Silver);
  game.photograph("hub-silver");
  EXPECT_TRUE(game.shows(silver().tip1));
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));
  EXPECT_EQ(badgedPages(game), std::vector<int>{HubPage::Silver});

  game.passTime(2 * 3600);
  game.tapInRow("I", str("CHALLENGE"));
  game.dismiss(str("E_EVENT_CLOSE"));

  game.setTime(0, 12);
  game.tap(str("TLT_EXPERIENCE"));
  game.photograph("hub-closed");
  game.open(LayerId::Mail);
  game.open(LayerId::WorkdayEvent);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  game.setTime(1, 0);
  game.stage.run(3);
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));
  game.tapInRow("I", str("CHALLENGE"));
  EXPECT_TRUE(game.shows(str("START")));

  EventHub::openGuildBoss();
  game.settle();
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));
}

TEST(EventHub, ATabComesAndGoesWithItsEvent) {
  Game game;
  game.setTime(1, 13, 59);
  game.arrange([](GameWorld& world) {
    world.base().level = common().ExchangeShopLevel - 1;
    world.player.settings.exchangeShop = {.starttime = 38, .endtime = 40};
  });
  const auto hasTab = [&] {
    game.stage.run(1);
    return game.shows(str("TLT_EXCHANGESHOP"));
  };
  game.open(LayerId::WorkdayEvent);
  game.passTime(60);
  EXPECT_FALSE(hasTab());
  ++game.role().base.level;
  game.stage.hold(game.stage.find(str("TLT_EXPEDITION"))->toWorld({}), 1);
  EXPECT_EQ(litTab(game), HubPage::Expedition) << "no tab moves while it is pressed";
  EXPECT_TRUE(hasTab());

  game.tap(str("TLT_EXCHANGESHOP"));
  EXPECT_EQ(litTab(game), HubPage::ExchangeShop);
  game.open(LayerId::Menu);
  game.passTime(2 * 3600);
  game.open(LayerId::WorkdayEvent);
  EXPECT_FALSE(hasTab());
  EXPECT_EQ(litTab(game), HubPage::ContinuousPay);
}

TEST(EventHub, ThePageOfTheHourIsThatOfTheEventThatRuns) {
  Game game;
  for (const auto& [weekday, hour, page] : {std::tuple(0, 6, HubPage::Silver),
                                            {1, 6, HubPage::Experience},
                                            {1, 12, HubPage::DailyBoss},
                                            {5, 12, HubPage::Weekend},
                                            {6, 23, HubPage::Silver}}) {
    game.setTime(weekday, hour);
    EXPECT_EQ(WorkdayEventLayer::getPageFromNowTime(), page) << weekday << ' ' << hour;
  }
}

TEST(EventHub, ATurningWheelKeepsItsTabUntilItsPrizeIsShown) {
  Game game;
  game.openPage(HubPage::SlotShop);
  game.tap(str("SLOT_GO"));
  ASSERT_FALSE(showsRewards(game));
  game.tap(str("TLT_EXPEDITION"));
  EXPECT_TRUE(showsRewards(game));
  skipRewards(game);
  EXPECT_EQ(litTab(game), HubPage::SlotShop);
  EXPECT_TRUE(game.shows(str("SLOT_GO")));

  game.tap(str("TLT_EXPEDITION"));
  EXPECT_EQ(litTab(game), HubPage::Expedition);
  EXPECT_FALSE(game.shows(str("SLOT_GO")));
}

TEST(EventHub, AWayToAnotherPageThatTheWheelBarsLeavesItsTabAlive) {
  Game game;
  game.openPage(HubPage::SlotShop);
  game.tap(str("SLOT_GO"));
  game.openPage(HubPage::Expedition);  // as a prize's list of sources does
  skipRewards(game);
  EXPECT_EQ(litTab(game), HubPage::SlotShop);
  game.tap(str("TLT_EXPEDITION"));
  EXPECT_EQ(litTab(game), HubPage::Expedition);
  EXPECT_FALSE(game.shows(str("SLOT_GO")));
}

TEST(EventHub, ABattleLeadsBackToItsPageWhateverWasOpenLast) {
  const struct {
    BattleType::Code type;
    int tab;
    bool (*isShown)(Game&);
  } cases[] = {
      {BattleType::Weekend, HubPage::Weekend, showsPage<WeekendPVPLayer>},
      {BattleType::Boss, HubPage::DailyBoss, showsPage<DailyBossLayer>},
      {BattleType::GuildBoss, HubPage::DailyBoss, showsPage<GuildBossLayer>},
  };
  for (const auto& [type, tab, isShown] : cases) {
    SCOPED_TRACE(type);
    Game game;
    readyForBattle(game, type);
    game.openPage(HubPage::Silver);
    startBattle(type);
    finishBattle(game);
    ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
    EXPECT_EQ(litTab(game), tab);
    EXPECT_TRUE(isShown(game));
    EXPECT_TRUE(game.shows(str(type == BattleType::Weekend ? "TLT_PAIMINGSAI" : "TLT_MOWANG")));
  }
}

TEST(EventHub, EverySubScreenGoesBackToANewPageUnderTheSameTab) {
  Game game;
  readyForBattle(game, BattleType::GuildBoss);
  game.setTime(6, 20);
  game.openPage(HubPage::Silver);
  WorkdayEventLayer* hub = game.all<WorkdayEventLayer>().at(0);
  const auto page = [&] {
    std::vector<ScreenLayer*> pages = game.all<ScreenLayer>();
    std::erase_if(pages, [&](ScreenLayer* each) { return each->parent() != hub; });
    return RetainRef(pages.at(0));
  };
  for (const HubScreenRow& row : hubScreens()) {
    SCOPED_TRACE(static_cast<int>(row.id));
    hub->needsLayout(row.back == HubPage::None ? HubPage::Silver : row.back);
    game.settle();
    const RetainRef<ScreenLayer> before = page();
    EventHub::open(row.id);
    game.settle();
    EXPECT_FALSE(before->isOnStage());
    EXPECT_EQ(std::ranges::count(game.texts(), str("BACK")), 1);

    game.tap(str("BACK"));
    ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
    const ScreenLayer &left = *before.get(), &built = *page().get();
    EXPECT_NE(&built, &left);
    EXPECT_EQ(typeid(built), typeid(left));
    EXPECT_EQ(litTab(game), HubPage::Silver);
  }
}

TEST(EventHub, AWeekdayPageWithoutAnEventShowsTheOneThatRuns) {
  Game game;
  game.setTime(0, 12);
  Node* page = game.stage.show(make<WorkdayLayer>());
  game.settle();
  EXPECT_TRUE(game.shows(silver().tip1));
  page->removeFromParent();

  // The hub builds no page for an event that isn't in the tables.
  const Installed<LevelInfoManager> none;
  game.openPage(HubPage::Experience);
  EXPECT_THAT(game.all<WorkdayLayer>(), testing::IsEmpty());
}

TEST(EventHub, AWeekdayEventIsMarkedWhileItCanBePlayed) {
  Game game;
  game.setTime(0, 12);
  EXPECT_THAT(playableEvents(game.role()), testing::ElementsAre(0))
      << "without a record, no chance has been used yet";
  game.setTime(1, 12);
  EXPECT_THAT(playableEvents(game.role()), testing::ElementsAre(6)) << "yesterday's event is over";
  for (const int32_t key : {0, 6}) game.role().dailyEventProgress[key].chancesLeft = 0;
  EXPECT_THAT(playableEvents(game.role()), testing::IsEmpty());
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
  EXPECT_TRUE(game.shows(strf("RESIDUE_CHANCE", fmt::format("{}/{}", chances - 1, chances))));
  EXPECT_EQ(oneKeyChances(game.role(), kFirstSilverCampaign + 1), 0);

  game.tapInRow("I", str("CHALLENGE"));
  const int32_t money = game.role().base.money;
  game.tap(str("ONEKEY_EVENT"));
  game.confirm(strf("ONEKEY_EVENT_COMFIRM", 27));  // 3 at 10 rubies each, less the VIP discount
  skipRewards(game);
  EXPECT_EQ(game.role().base.money, money - 27);
  game.tap(str("START"));
  game.dismiss(str("E_BATTLE_CHANCE_NOT_ENOUGH"));

  EXPECT_EQ(badgedPages(game), std::vector<int>{HubPage::Silver});
  game.tap(str("BACK"));
  EXPECT_THAT(badgedPages(game), testing::IsEmpty());
  game.tapInRow("I", str("CHALLENGE"));
  game.dismiss(str("EVENT_CHANCE_NOT_ENOUGH"));
}

TEST(EventHub, AHigherVipLevelBringsMoreChancesBeforeTheFirstFight) {
  Game game;
  game.setTime(0, 12);
  for (const int32_t vipLevel : {0, 12}) {
    game.arrange([=](GameWorld& world) {
      world.role().dailyEventProgress[0].unlockedCount = 1;
      world.base().vipLevel = vipLevel;
    });
    game.open(LayerId::Main);
    game.openPage(HubPage::Silver);
    const int32_t chances = dailyChances(game.role().base, silver());
    EXPECT_TRUE(game.shows(strf("RESIDUE_CHANCE", fmt::format("{0}/{0}", chances))));
  }
}

TEST(EventHub, AfterMidnightTheChancesOfYesterdayAreRefusedOnlyOnce) {
  Game game;
  game.setTime(6, 23);  // the event runs on Sunday and on Monday
  game.arrange([](GameWorld& world) {
    world.role().dailyEventProgress[0] = {
        .chancesLeft = 1, .unlockedCount = 1, .time = world.now()};
  });
  openFirstCampaign(game);
  game.tap(str("ONEKEY_EVENT"));
  game.confirm(strf("ONEKEY_EVENT_COMFIRM", 9));
  skipRewards(game);
  game.tap(str("BACK"));
  game.passTime(2 * 3600);
  game.tapInRow("I", str("CHALLENGE"));
  game.dismiss(str("EVENT_CHANCE_NOT_ENOUGH"));
  game.tapInRow("I", str("CHALLENGE"));
  game.tap(str("ONEKEY_EVENT"));
  game.confirm(strf("ONEKEY_EVENT_COMFIRM", 36));
  skipRewards(game);

  game.passTime(7 * 24 * 3600);
  game.tap(str("START"));
  game.dismiss(str("E_BATTLE_CHANCE_NOT_ENOUGH"));
  game.tap(str("START"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(EventHub, AFinishedCampaignIsReset) {
  Game game(Stage::With);
  game.setTime(0, 12);
  game.arrange([](GameWorld& world) {
    world.role().campaignProgress[kFirstSilverCampaign] = {
        .id = kFirstSilverCampaign, .nextFloor = 99, .time = world.now()};
  });
  openFirstCampaign(game);
  const CampaignInfo& campaign =
      *LevelInfoManager::instance().getCampaignInfo(kFirstSilverCampaign);
  EXPECT_EQ(getCurrentFloor(game.role(), campaign), std::ssize(campaign.floors) - 1);
  game.tap(str("RESET"));
  game.photograph("hub-campaign");
  EXPECT_TRUE(game.shows(str("START")));
  EXPECT_EQ(getCurrentFloor(game.role(), campaign), 0);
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
