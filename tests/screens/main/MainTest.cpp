#include "base/Host.h"
#include "base/LoginType.h"
#include "config/Tables.h"
#include "engine/EditBox.h"
#include "net/messages/MailMessages.h"
#include "net/messages/PurchaseMessages.h"
#include "screens/EventHub.h"
#include "screens/boss/BossLayer.h"
#include "screens/campaign/WorkdayTableView.h"
#include "screens/main/MainBGLayer.h"
#include "screens/main/MainLayer.h"
#include "screens/main/MainRules.h"
#include "server/Gossip.h"
#include "server/Guilds.h"
#include "server/TimedEvents.h"
#include "tests/game/Game.h"
#include "ui/scene/TutorialLayer.h"

namespace kelvara {
namespace {

constexpr float kSlide = 1.5f;  // seconds

/// The button with that title; null when it isn't shown.
Node* button(Game& game, const char* key) {
  Node* title = game.stage.find(TextStrings::getTitle(key), game.all<MainLayer>().at(0));
  return title ? title->parent() : nullptr;
}

Point placeOf(Game& game, const char* key) {
  const Node* found = button(game, key);
  return found ? found->position() : Point{-1, -1};
}

bool hasBadge(Game& game, const char* key) {
  return std::ranges::any_of(game.sprites("UI/MainMenu/NotificationBak.png"),
                             [&](Node* badge) { return badge->parent() == button(game, key); });
}

void goHome(Game& game) {
  game.open(LayerId::Main);
  game.stage.run(kSlide);
}

/// Moves the clock to an hour before the end of the next daily boss.
void meetTheBoss(Game& game) {
  const DateTime end = SpecialLevelShow::instance().getBossShow().value().window.end;
  game.passTime(DateTime::timeSpan(end, DateTime::now()) - 3600);
}

TEST(MainScreen, ButtonsBadgesAndCountdownsOnEveryVisit) {
  Game game;
  meetTheBoss(game);
  for (int visit = 0; visit < 2; ++visit) {
    goHome(game);
    EXPECT_EQ(placeOf(game, "tlt_kapai"), (Point{8, 146}));
    EXPECT_EQ(placeOf(game, "tlt_chat"), (Point{220, 236}))
        << "the hidden ranking button leaves no gap";
    EXPECT_EQ(placeOf(game, "tlt_activity"), (Point{538, 716}));
    EXPECT_EQ(placeOf(game, "tlt_quickeventboss"), (Point{326, 716}));
    EXPECT_TRUE(game.stage.find("3", button(game, "tlt_mail")));
    EXPECT_TRUE(hasBadge(game, "tlt_chat"));

    const auto countdown = [&] {
      Node* boss = button(game, "tlt_quickeventboss");
      EXPECT_EQ(std::ranges::count_if(
                    boss->children(),
                    [](auto& child) { return child->text().find(':') != std::string::npos; }),
                1);
      return boss;
    };
    const int64_t left =
        DateTime::timeSpan(SpecialLevelShow::instance().getBossShow()->window.end, DateTime::now());
    EXPECT_TRUE(game.runUntil(
        [&] {
          return game.stage.find(str("EVENT_MAIN_TIME_QUICK", 0, (left - 2) / 60, (left - 2) % 60),
                                 countdown());
        },
        3));
    game.tap(button(game, "tlt_caidan"));
    EXPECT_EQ(game.layer(), LayerId::Menu);
  }

  goHome(game);
  game.passTime(3600);
  game.stage.run(1);
  EXPECT_FALSE(button(game, "tlt_quickeventboss")) << "the boss has gone";
}

TEST(MainScreen, ShowsWhatALevelAndTheHourBring) {
  Game game;
  game.setTime(1, 11, 59);
  game.arrange([](GameWorld& world) {
    world.base().level = 20;
    timedEvents(world);
    for (const int32_t type : {EventReward::Pay, EventReward::Level, EventReward::Festival})
      world.state<TimedEvents>().events[type].start = world.now().addMinutes(1);
  });
  game.player->login.restrictedMode = 1;
  goHome(game);
  EXPECT_FALSE(button(game, "tlt_event"));

  ++game.role().base.level;
  game.stage.run(1);
  EXPECT_TRUE(hasBadge(game, "tlt_event")) << "a weekday event can be played";
  EXPECT_EQ(placeOf(game, "tlt_quickeventinvite"), (Point{326, 716}));

  game.passTime(60);
  game.stage.run(1);
  EXPECT_EQ(placeOf(game, "tlt_quickeventboss"), (Point{326, 716}));
  EXPECT_EQ(placeOf(game, "tlt_quickeventinvite"), (Point{220, 716}));
  EXPECT_EQ(placeOf(game, "tlt_quickeventpay"), (Point{114, 716}));
}

TEST(MainScreen, CountsTheGuildsGiftFromTheFirstVisitOn) {
  Game game;
  game.arrange([](GameWorld& world) { joinGuild(world); });
  const auto rewards = [&] {
    goHome(game);
    for (const Node* badge : game.sprites("UI/MainMenu/NotificationBak.png"))
      if (badge->parent() == button(game, "tlt_jiangli")) return badge->children().at(0)->text();
    return std::string();
  };
  const std::string first = rewards();
  game.open(LayerId::Menu);
  EXPECT_EQ(first, rewards());
}

TEST(MainScreen, ByDayAndByNight) {
  Game game(Stage::With);
  for (const auto& [hour, sky] : {std::pair(17, "daylight"), std::pair(18, "night")}) {
    game.setTime(5, hour);
    goHome(game);
    EXPECT_EQ(game.sprites(fmt::format("Effect/main/BG_{}_sky.png", sky)).size(), 1u);
    const Node* commonBackground = game.all<MainBGLayer>().at(0)->children().front();
    EXPECT_FALSE(commonBackground->isVisible());
    game.photograph(fmt::format("main-{}", sky));
    game.open(LayerId::Menu);
    EXPECT_TRUE(commonBackground->isVisible());
  }
}

TEST(MainScreen, TheButtonsComeInWithoutTheServer) {
  Game game;
  game.server.refuseNext("E_MAIL_NOT_FOUND"_code);
  goHome(game);
  EXPECT_FALSE(game.shows(str("E_MAIL_NOT_FOUND")));
  EXPECT_EQ(placeOf(game, "tlt_kapai"), (Point{8, 146}));
  EXPECT_FALSE(button(game, "tlt_quickeventpay"));
}

TEST(MainScreen, BeginnersSeeLessAndMeetGates) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().level = 2; });
  game.player->login.restrictedMode = 1;
  goHome(game);
  EXPECT_TRUE(button(game, "tlt_activity"));
  for (const char* key : {"tlt_jishi", "tlt_event", "tlt_quickeventinvite"})
    EXPECT_FALSE(button(game, key)) << key;
  game.tap(button(game, "tlt_bingfa"));
  game.dismiss(strf("LEVEL_OPEN_TIP", common().OpenStrategy));
  EXPECT_EQ(game.layer(), LayerId::Main);
}

TEST(MainScreen, EveryButtonLeadsToItsScreen) {
  Game game;
  game.player->login.rankSwitch = 1;
  const std::pair<const char*, int> kWays[] = {
      {"tlt_kapai", 44},   {"tlt_bingfa", 45}, {"tlt_recycle", 102},
      {"tlt_jiangli", 27}, {"tlt_bag", 42},    {"tlt_globalrank", 96},
      {"tlt_jishi", 99},   {"tlt_event", 62},  {"tlt_quickeventinvite", 92},
      {"tlt_activity", 53}};
  for (const auto& [key, layer] : kWays) {
    goHome(game);
    game.tap(button(game, key));
    EXPECT_EQ(game.layer(), layer) << key;
  }
}

TEST(MainScreen, AQuickButtonOpensTheHubOnThePageOfItsEvent) {
  Game game;
  game.arrange([](GameWorld& world) { joinGuild(world); });
  struct Way {
    const char* key;
    int page;
    int weekday = 2, hour = 19;
  };
  for (const Way& way : {Way{"tlt_quickeventboss", HubPage::DailyBoss},
                         {"tlt_quickeventpvp", HubPage::Weekend, 5, 12},
                         {"tlt_quickeventpay", HubPage::Pay},
                         {"tlt_quickeventconsume", HubPage::Level},
                         {"tlt_quickeventslot", HubPage::SlotShop},
                         {"tlt_quickeventexpedition", HubPage::Expedition},
                         {"tlt_quickeventfestival", HubPage::Festival},
                         {"tlt_quickeventexchange", HubPage::ExchangeShop},
                         {"tlt_quickguildboss", HubPage::DailyBoss}}) {
    SCOPED_TRACE(way.key);
    game.setTime(way.weekday, way.hour);
    goHome(game);
    game.tap(button(game, way.key));
    ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
    EXPECT_EQ(game.all<WorkdayTableView>().at(0)->getSelectPage(), way.page);
  }
  EXPECT_EQ(game.all<GuildBossLayer>().size(), 1u) << "both bosses share a tab";
}

TEST(MainScreen, FightsAreGatedByBagThenLevelButTheFestivalIsNot) {
  Game game;
  meetTheBoss(game);
  goHome(game);
  const int32_t needed = common().OpenEvent;
  game.role().base.level = needed - 1;
  game.role().base.extraCardBag = -1000;
  game.tap(button(game, "tlt_quickeventboss"));
  game.dismiss(str("E_CARD_BAG_FULL"));
  game.role().base.extraCardBag = 0;
  game.tap(button(game, "tlt_event"));
  game.dismiss(strf("LEVEL_OPEN_TIP", needed));
  EXPECT_EQ(game.layer(), LayerId::Main);

  game.tap(button(game, "tlt_quickeventfestival"));
  ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
  EXPECT_EQ(game.all<WorkdayTableView>().at(0)->getSelectPage(), HubPage::Festival);
}

TEST(MainScreen, EveryVisitChecksPurchasesAndTheFirstAsksTheStore) {
  struct Store : Host {
    void queryPurchases() override { ++queries; }
    int queries = 0;
  };
  Game game;
  Installed<Host, Store> store;
  game.client->setLoginType(LoginType::OwnStore);
  for (int visit = 0; visit < 2; ++visit) {
    game.open(LayerId::Main);
    game.open(LayerId::Menu);
  }
  EXPECT_EQ(game.sent<CheckPurchaseRequest>().size(), 2u);
  EXPECT_EQ(store->queries, 1);
}

TEST(MainScreen, TheTutorialWaitsForNoServerAndPutsOffTheCalendar) {
  Game game(Game::Newcomer);
  game.player->login.showLoginReward = 1;
  game.http->setHeld(true);
  goHome(game);
  EXPECT_EQ(placeOf(game, "tlt_kapai"), (Point{8, 146}));
  game.http->setHeld(false);
  game.settle();
  EXPECT_EQ(placeOf(game, "tlt_activity"), (Point{538, 716}))
      << "the buttons don't slide in a second time";
  EXPECT_EQ(game.all<TutorialLayer>().size(), 1u);
  EXPECT_TRUE(game.player->login.showLoginReward);
}

TEST(MainScreen, NoButtonMovesWhileItIsPressed) {
  Game game;
  meetTheBoss(game);
  goHome(game);
  game.passTime(3600);  // the boss's button goes
  game.stage.hold(button(game, "tlt_quickeventslot")->toWorld({50, 50}), 2);
  game.settle();
  EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
}

TEST(MainRules, AnnouncedEventsCountToTheirHour) {
  Game game;
  const DateTime now = DateTime::now();
  const EventReward running{
      .type = EventReward::Pay, .start = now.addDays(-1), .end = now.addDays(1)};
  const EventReward past{
      .type = EventReward::Level, .start = now.addDays(-3), .end = now.addDays(-2)};
  EventReward other{.type = 1, .rewardInfos = {{.unlockLevel = 30, .canReceive = 1}}};
  EventReward formerPay = past;
  formerPay.type = EventReward::Pay;
  const std::map<int32_t, EventReward> events{{1, other}, {4, running}, {5, formerPay}, {14, past}};
  Notices notices{.levelEventOpen = true};
  QuickEventShow show;
  EXPECT_FALSE(readEventRewards(events, 29, notices, show));
  EXPECT_TRUE(readEventRewards(events, 30, notices, show));
  EXPECT_EQ(isAnnounced(notices, QuickEventShow::Pay), true);
  EXPECT_EQ(isAnnounced(notices, QuickEventShow::Level), false);

  const WindowTurn& days = show.events[QuickEventShow::Pay];
  EXPECT_EQ(quickEventText(days, true, now), str("EVENT_MAIN_TIME_QUICK", 24, 0, 0));
  EXPECT_EQ(quickEventText(days, true, now.addDays(-2)), str("EVENT_MAIN_TIME_QUICK", 24, 0, 0));
  EXPECT_EQ(quickEventText(days, true, now.addDays(2)), str("EVENT_MAIN_TIME_OVER"));
  readEventRewards({}, 30, notices, show);
  EXPECT_EQ(isAnnounced(notices, QuickEventShow::Pay), false) << "the event is no longer listed";
}

void write(Game& game, const std::string& text) {
  game.tap(game.all<EditBox>().at(0));
  game.stage.type(text + "\n");
  game.tap(str("CHAT_SEND"));
}

TEST(Chat, SendsAsTypedShowsMaskedAndClearsItsBadge) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    for (int line = 0; line < 5; ++line)
      world.state<Gossip>().say({.name = "{qx}Ada<3", .icon = 3, .text = "Hello"}, world.now());
  });
  goHome(game);
  game.tap(button(game, "tlt_chat"));
  game.tap(str("CHAT_SEND"));
  EXPECT_EQ(game.sent<MessageChatRequest>().size(), 1u) << "an empty line is not sent";
  write(game, "Hi gamemaster");
  const ChatMessage line = game.sent<MessageChatRequest>().back().line;
  EXPECT_EQ(std::pair(line.text, line.filtered), std::pair(std::string("Hi gamemaster"), -1));
  EXPECT_TRUE(game.shows("Hi **********"));
  EXPECT_THAT(game.texts(), testing::Contains("qx}Ada‹3"));
  game.photograph("chat");
  game.sound->heard();
  game.tap(320, 150);
  game.stage.drag({320, 500}, {320, 400});
  EXPECT_EQ(game.sound->heard(), "") << "only buttons make a sound";

  write(game, "Again");
  game.dismiss(str("CHAT_TOO_FAST"));
  game.passTime(5);
  game.tap(str("CHAT_SEND"));
  EXPECT_EQ(game.sent<MessageChatRequest>().back().line.text, "Again");

  game.role().base.vipLevel = 0;
  game.role().base.level = common().ChatLevelLimit - 1;
  write(game, "Me too");
  game.dismiss(str("CHAT_LEVEL_LIMIT", common().ChatLevelLimit));

  game.tap(str("BACK"));
  game.open(LayerId::Menu);
  goHome(game);
  EXPECT_FALSE(hasBadge(game, "tlt_chat"));
}

}  // namespace
}  // namespace kelvara
