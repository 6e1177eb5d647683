#include "base/Notifications.h"
#include "config/CommonConfig.h"
#include "config/CompeteConfig.h"
#include "net/messages/ArenaMessages.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/ReplayMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/deck/DeckDraft.h"
#include "screens/deck/DeckTabs.h"
#include "screens/deck/LineupLayer.h"
#include "screens/pvp/OpponentBoard.h"
#include "server/Arenas.h"
#include "server/Replays.h"
#include "server/Rivals.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/WithReply.h"
#include "tests/screens/battle/Battles.h"
#include "ui/widgets/GuideIcon.h"
#include "ui/widgets/SceneNodes.h"

namespace kelvara {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

constexpr const char* kDot = "UI/MainMenu/NotificationBak.png";

void challenge(Game& game, int32_t place) { game.tapInRow(rival(place).name, str("CHALLENGE")); }

void joinArena(Game& game) {
  game.open(LayerId::Compete);
  game.tap(str("DAILY_START"));
}

TEST(Arena, IsJoinedFoughtInAndReplayed) {
  Game game(Stage::With);
  game.arrange(makeMighty);
  game.open(LayerId::Conquest);
  game.tap(TextStrings::getTitle("tlt_jingji"));
  game.photograph("arena-join");
  game.tap(str("DAILY_REPLAY"));
  game.dismiss(str("DAILY_REPLAY_NONE"));
  game.tap(str("BACK"));
  game.tap(str("DAILY_START"));
  game.tap(rival(54).name);
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(1));
  game.tap(str("COMMON_CLOSE"));

  challenge(game, 57);
  finishBattle(game);
  ASSERT_EQ(game.layer(), LayerId::Compete);
  EXPECT_EQ(game.sent<MessageCompeteStart>().at(0).opponent, 1);
  EXPECT_TRUE(game.shows(str("DAILY_SELF_RANK", 56))) << "the opponents are now those of place 57";
  game.stage.run(1);
  game.photograph("arena");

  challenge(game, 56);
  game.dismiss(str("E_PVP_NOT_CD"));
  const int32_t money = game.role().base.money;
  game.tap(str("COOLDOWN_TIME1"));
  game.confirm(strf("REFRESH_CONFIRM", 10));
  EXPECT_EQ(game.role().base.money, money - 10);
  EXPECT_TRUE(game.shows(str("COOLDOWN_TIME_OVER")));

  game.tap(str("DAILY_REPLAY"));
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_win")));
  game.photograph("arena-records");
  game.player->battle.speedSetting = 4;
  game.tap(str("MAIL_BTN"));
  ASSERT_EQ(game.layer(), LayerId::Battle);
  EXPECT_TRUE(tapUntil(game, [&] { return game.layer() == LayerId::CompeteReplay; }, 300));
  game.settle();
  EXPECT_THAT(game.sent<MessageGetCompeteReplay>(), SizeIs(3));
}

TEST(Arena, AdmitsOnlyDecksOfItsRule) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.state<Arenas>().arenaMode = 3;
    world.role().decks.defensiveDeck = {};
  });
  joinArena(game);
  game.dismiss(str("E_COMPETE_DECK_ERROR3"));
  game.tap(str("DAILY_TOP10"));
  EXPECT_EQ(game.sent<MessageCompeteTop10>().at(0).type, 3)
      << "the type is the open arena's, even before the first fight";

  game.arrange([](GameWorld& world) { world.state<Arenas>().arenaMode = 1; });
  joinArena(game);
  game.dismiss(str("E_COMPETE_DEF_DECK_EMPTY"));
  const size_t dots = game.sprites(kDot).size();
  EXPECT_THAT(game.sent<MessageJoinCompete>(), IsEmpty());
  game.tap(str("DEFENSIVE_DECK"));
  game.tap(str("LOAD_DECK"));
  game.tap(shownDeckName(game.role().decks.decks[0].name, 0));
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  game.tap(str("BACK"));
  EXPECT_THAT(game.sprites(kDot), SizeIs(dots - 1));
  game.tap(str("DAILY_START"));
  EXPECT_TRUE(game.shows(str("CHALLENGE")));
}

TEST(Arena, MayBeOpenOverMidnight) {
  Game game;
  Installed<CompeteConfig> config;
  game.files.write("Night.xml",
                   R"(<Arena><Compete type="1" startdayhour="20" enddayhour="2"/></Arena>)");
  config->load("Night.xml");
  game.setTime(1, 12);
  joinArena(game);
  challenge(game, 60);
  game.dismiss(str("E_DAILY_RANK_CLOSE"));
  game.setTime(1, 23);
  challenge(game, 60);
  finishBattle(game);
  EXPECT_THAT(game.sent<MessageCompeteEnd>(), SizeIs(1));
}

TEST(Arena, ItsTypeMayBeZero) {
  Game game;
  Installed<CompeteConfig> config;
  game.files.write("Modes.xml", R"(<Arena>
      <Compete type="1" pp="3" startdayhour="0" enddayhour="1" desc="Old rule"/>
      <Compete type="0" pp="2" startdayhour="0" enddayhour="24" desc="New rule"/></Arena>)");
  config->load("Modes.xml");
  game.open(LayerId::Compete);
  EXPECT_TRUE(game.shows("Old rule"));
  game.server.with([](GameWorld& world) { world.state<Arenas>().arenaMode = 0; });
  Notifications::instance().post("RefreshOpponents");
  game.settle();
  EXPECT_TRUE(game.shows("New rule"));
  EXPECT_TRUE(game.shows("2"));
  EXPECT_FALSE(game.shows(str("DAILYRANK_TIME_OVER")));

  game.tap(str("DAILY_START"));
  game.stage.run(31);
  EXPECT_FALSE(game.shows(str("DAILY_START")))
      << "the player stays in the arena when the next list arrives";
}

TEST(Arena, RenewsItsOpponentsAndOutlivesAFailure) {
  Game game;
  joinArena(game);
  const auto lists = [&] { return game.sent<MessageGetCompetePlayers>().size(); };
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("COMPETE_REFRESH_TIME", 2)); }, 31));
  EXPECT_EQ(lists(), 1u);
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("COMPETE_REFRESH_TIME", 30)); }, 3));
  EXPECT_EQ(lists(), 2u);

  game.open(LayerId::Conquest);
  Notifications::instance().post("RefreshOpponents");
  game.settle();
  EXPECT_EQ(lists(), 2u);

  game.open(LayerId::Compete);
  game.server.refuseNext("E_DAILY_RANK_CLOSE"_code);
  Notifications::instance().post("RefreshOpponents");
  game.stage.run(65);
  EXPECT_EQ(lists(), 4u) << "no more lists are requested while a message box is open";
  game.dismiss(str("E_DAILY_RANK_CLOSE"));
  game.tap(rival(60).name);
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(1));
  game.tap(str("COMMON_CLOSE"));
  challenge(game, 60);
  EXPECT_EQ(game.layer(), LayerId::Battle) << "the opponents are still known";
}

TEST(Arena, ARefusedEntryIsNoClosedArena) {
  Game game;
  game.server.refuseNext("E_SHOP_CLOSED"_code);
  game.open(LayerId::Compete);
  game.dismiss(str("E_SHOP_CLOSED"));
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_jingji")));
  EXPECT_FALSE(game.shows(str("DAILYRANK_TIME_OVER")));
}

TEST(Arena, KeepsItsOpponentsOnTheWayToABattle) {
  Game game;
  joinArena(game);
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("COMPETE_REFRESH_TIME", 2)); }, 31));
  game.stage.run(0.85f);  // the next list is due while the screen slides away
  challenge(game, 60);
  EXPECT_EQ(game.layer(), LayerId::Battle);
  EXPECT_THAT(game.sent<MessageGetCompetePlayers>(), SizeIs(1));
}

TEST(Arena, WantsRoomInTheBagThenEnergyAndAVipToEndTheCooldown) {
  Game game;
  joinArena(game);
  RoleBase& base = game.role().base;
  base.pp = 0;
  base.ppTime = DateTime::now();
  const auto cards = game.role().cards;
  for (int64_t uid = 1'000'000; uid < 1'002'000; ++uid) game.role().cards[uid] = makeCard(1, 1, 1);
  challenge(game, 60);
  game.dismiss(str("E_CARD_BAG_FULL"));
  game.role().cards = cards;
  challenge(game, 60);
  game.tap(str("CANCEL"));  // the offer of a refill
  EXPECT_THAT(game.sent<MessageCompeteStart>(), IsEmpty());

  base.vipLevel = 0;
  base.arenaRefreshTime = DateTime::now().addMinutes(5);
  game.stage.run(1.1f);
  game.tap(str("COOLDOWN_TIME1"));
  game.dismiss(strf("E_NOT_ENOUGH_VIP_LEVEL", 1));
  EXPECT_THAT(game.sent<MessageRefreshPvpTime>(), IsEmpty());
}

TEST(Arena, RankingOutlivesAnEmptyPageAndRewardsKeepTheirOffsetWithinAMode) {
  Game game;
  const auto offset = [&] { return game.all<CellList>().at(0)->contentOffset().y; };
  game.open(LayerId::Compete);
  game.tap(str("DAILY_TOP10"));
  game.tap(str("DAILY_SELFTOP10_RANK"));
  EXPECT_FALSE(game.shows(str("LINEUP"))) << "this list is empty for a player who hasn't joined";
  game.tap(str("DAILY_TOP10_RANK"));
  EXPECT_EQ(offset(), 550 - 10 * 139);

  for (const auto& [mode, expected] : {std::pair{1, 550 - 5 * 139}, {1, -40}, {2, 550 - 5 * 139}}) {
    game.server.with([mode = mode](GameWorld& world) { world.state<Arenas>().arenaMode = mode; });
    game.tap(str("BACK"));
    game.tap(str("DAILY_REWARD"));
    EXPECT_EQ(offset(), expected);
    game.all<CellList>().at(0)->setContentOffset({0, -40});
  }
}

TEST(Arena, RankingKeepsItsOffsetBetweenItsPages) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) { world.state<Arenas>().places[1] = 30; });
  game.open(LayerId::Compete);
  game.tap(str("DAILY_TOP10"));
  game.photograph("arena-top10");
  CellList* list = game.all<CellList>().at(0);
  list->setContentOffset({0, -280});
  game.tap(str("DAILY_SELFTOP10_RANK"));
  EXPECT_EQ(list->contentOffset().y, -280);
  EXPECT_TRUE(game.shows(game.role().base.name));
  EXPECT_TRUE(game.shows("30"));
  EXPECT_EQ(std::ranges::count(game.texts(), str("LINEUP")), 3)
      << "the player's own row has no button";
  game.tapInRow(rival(31).name, str("LINEUP"));
  game.tap(str("COMMON_CLOSE"));

  game.tap(str("BACK"));
  game.tap(str("DAILY_TOP10"));
  EXPECT_TRUE(game.shows(rival(1).name));
  game.tap(str("BACK"));
  game.tap(str("DAILY_REWARD"));
  EXPECT_TRUE(game.shows(str("PVP_TOP_10_RANK", 1)));
  game.photograph("arena-rewards");
  game.tap(str("BACK"));
  game.tapInRow(str("DAILY_REWARD"), str("DAILY_SHOP"));
  EXPECT_EQ(game.layer(), LayerId::ShopCommon);
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Compete);
}

TEST(EntireArena, IsJoinedWithASavedDeckAndFoughtIn) {
  Game game(Stage::With);
  game.arrange(makeMighty);
  game.open(LayerId::EntireCompete);
  game.tap(str("ENTIRE_COMPETE_JOIN"));
  game.dismiss(str("E_ENTIRE_COMPETE_DEF_DECK_EMPTY"));

  game.tap(str("DEFENSIVE_DECK"));
  game.tap(game.all<DeckIndexButton>().at(1));
  game.tap(str("LOAD_DECK"));
  game.tap(shownDeckName(game.role().decks.decks[0].name, 0));
  game.photograph("entire-deck");
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  EXPECT_EQ(game.role().entireCompete.decks[1].cards, game.role().decks.decks[0].cards);
  game.tap(game.all<DeckIndexButton>().at(1));
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  EXPECT_THAT(game.sent<MessageUpdateEntireCompeteDeck>(), SizeIs(1))
      << "an unchanged deck isn't sent";
  game.stage.drag({128, 520}, {512, 330});  // the first card to the last place
  game.stage.run(1);
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  EXPECT_EQ(game.serverRole().entireCompete.decks[1].cards.back(), 101);
  game.tap(str("BACK"));

  const int32_t money = std::exchange(game.role().base.money, 99);
  game.tap(str("ENTIRE_COMPETE_JOIN"));
  game.confirm(strf("ENTIRE_COMPETE_COST_CONFIRM", 100));
  game.dismiss(str("E_NOT_ENOUGH_MONEY"));
  EXPECT_THAT(game.sent<MessageJoinEntireCompete>(), IsEmpty());
  game.role().base.money = money;
  game.tap(str("ENTIRE_COMPETE_JOIN"));
  game.confirm(strf("ENTIRE_COMPETE_COST_CONFIRM", 100));
  EXPECT_EQ(game.role().base.money, money - 100);
  EXPECT_EQ(game.serverRole().base.money, money - 100);
  challenge(game, 60);
  finishBattle(game);
  ASSERT_EQ(game.layer(), LayerId::EntireCompete);
  EXPECT_TRUE(game.shows("9/10"));
  EXPECT_GT(game.role().entireCompete.points, 0);
  game.photograph("entire");

  game.tap(str("DAILY_REPLAY"));
  game.photograph("entire-records");
  game.tap(str("MAIL_BTN"));
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::EntireCompeteReplay);
}

TEST(EntireArena, AfterMidnightTheFightsOfYesterdayAreRefusedOnlyOnce) {
  Game game;
  game.arrange([](GameWorld& world) {
    EntireCompeteInfo& info = world.role().entireCompete;
    info.joined = 1, info.battlesToday = 10, info.time = world.now();
  });
  game.open(LayerId::EntireCompete);
  game.passTime(24 * 3600);
  challenge(game, 60);
  game.dismiss(str("E_ENTIRE_COMPETE_NOT_ENOUGH"));
  EXPECT_TRUE(game.shows("10/10"));
  challenge(game, 60);
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(EntireArena, TakesNoFeeForAWeekThatIsOver) {
  Game game;
  game.arrange([](GameWorld& world) { world.role().entireCompete.decks[0].cards = {101}; });
  const auto join = [&](int weekday, int hour) {
    game.setTime(weekday, hour);
    game.tap(str("ENTIRE_COMPETE_JOIN"));
    game.confirm(strf("ENTIRE_COMPETE_COST_CONFIRM", 100));
  };
  game.open(LayerId::EntireCompete);
  join(6, 22);
  game.dismiss(str("E_ENTIRE_COMPETE_CLOSE"));
  EXPECT_EQ(game.serverRole().base.money, 10'000);
  join(7, 9);  // an hour before the next one begins
  EXPECT_EQ(game.serverRole().base.money, 9900);
  EXPECT_FALSE(game.shows(str("CHALLENGE")));
  game.setTime(7, 10);
  game.stage.run(4);
  EXPECT_TRUE(game.shows(str("CHALLENGE"))) << "it has begun";
}

TEST(EntireArena, AnUnknownModeIsAnErrorAndOpensNothing) {
  Game game;
  game.arrange([](GameWorld& world) { world.state<Arenas>().entireMode = 77; });
  game.open(LayerId::EntireCompete);
  game.dismiss("Unexpected Error -1");
  game.tap(str("DEFENSIVE_DECK"));
  EXPECT_FALSE(game.shows(str("LOAD_DECK")));
  EXPECT_FALSE(game.shows(str("ENTIRE_COMPETE_JOIN")));
}

TEST(EntireArena, CentresItsFirstThreeOpponents) {
  const std::pair<int, std::vector<float>> cases[] = {
      {0, {}}, {1, {320}}, {2, {223.75f, 416.25f}}, {5, {127.5f, 320, 512.5f}}};
  Game game;
  for (const auto& [count, expected] : cases) {
    MessageReturnEntireCompeteGet reply;
    reply.info.joined = 1;
    for (int place = 1; place <= count; ++place) reply.info.opponents.push_back(rival(place));
    game.open(LayerId::Conquest);
    withReply(game, reply, [&] { game.open(LayerId::EntireCompete); });
    std::vector<float> places;
    for (const Node* card : game.all<OpponentBoard>().at(0)->children())
      places.push_back(card->position().x);
    EXPECT_EQ(places, expected);
    EXPECT_EQ(game.shows(str("ENTIRE_COMPETE_DESC")), count == 0);
  }
}

TEST(EntireArena, DeckTabsAreAtMostFourAndEachShowsItsCost) {
  Game game;
  game.arrange(
      [](GameWorld& world) { world.role().entireCompete.decks[3] = world.role().decks.decks[0]; });
  Installed<CommonConfig> config(CommonConfig::instance());
  config->EntireDeck = 6;
  game.open(LayerId::EntireCompete);
  game.tap(str("DEFENSIVE_DECK"));
  ASSERT_THAT(game.all<DeckIndexButton>(), SizeIs(4));
  const auto noCost = testing::Contains(testing::StartsWith("0/"));
  EXPECT_THAT(game.texts(), noCost);
  game.tap(game.all<DeckIndexButton>().at(3));
  EXPECT_THAT(game.texts(), testing::Not(noCost));
}

TEST(EntireArena, ShowsTheCardsOfItsMode) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) { world.state<Arenas>().entireMode = 5; });
  game.open(LayerId::EntireCompete);
  game.tap(str("DAILY_CARDS"));
  game.photograph("entire-cards");
  EXPECT_FALSE(game.all<UICardGuideIcon>().empty());
  game.tap(str("SORT_WORD_ALL"));
  game.tap(str("SORT_WORD_WEI"));
  EXPECT_THAT(game.all<UICardGuideIcon>(), IsEmpty())
      << "the mode admits only cards of another country";
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::EntireCompete);
}

TEST(EntireArena, RecordsKnowWhoAttackedAndWhatIsTooOld) {
  const struct {
    int32_t server, result;
    int16_t year;
    const char* title;
    int32_t points;
    bool replays;
  } cases[] = {{1, 1, 2023, "tlt_win", 20, true},
               {2, 1, 2023, "tlt_lost", 10, true},
               {2, 0, 2020, "tlt_win", 10, false},
               {1, 2, 2023, "tlt_lost", 20, true}};
  for (const auto& each : cases) {
    Game game;
    game.arrange([&](GameWorld& world) {
      BattleEntireCompeteReplay record;
      record.attackerId = world.base().playerId;
      record.attackerServerId = each.server;
      record.icon = 1;
      record.result = each.result;
      record.defenderPoints = 10;
      record.attackerPoints = 20;
      record.time = {each.year, 1, 1, 0, 0, 0};
      keepReplay(world, record);
    });
    game.open(LayerId::EntireCompeteReplay);
    EXPECT_TRUE(game.shows(TextStrings::getTitle(each.title)));
    EXPECT_TRUE(game.shows(str("ENTIRE_COMPETE_MY_POINTS", each.points, 0)));
    EXPECT_EQ(game.shows(str("MAIL_BTN")), each.replays);
    if (!each.replays) continue;
    game.tap(str("MAIL_BTN"));
    EXPECT_FALSE(game.sprites("UI/BackGround/battle02.jpg").empty())
        << "the background of an arena";
  }
}

void openWeekend(Game& game) {
  openers::setEventPage(HubPage::Weekend);
  game.open(LayerId::WorkdayEvent);
}

TEST(WeekendMatch, IsFoughtInTheHub) {
  Game game(Stage::With);
  game.setTime(5, 12);
  game.arrange(makeMighty);
  openWeekend(game);
  EXPECT_TRUE(game.shows(str("PVP_NO_RANK")));
  challenge(game, 60);
  skipBattle(game);
  const auto streak = [&] { return game.all<SceneComboNumber>(); };
  ASSERT_TRUE(game.runUntil([&] { return !streak().empty(); }, 5));
  EXPECT_EQ(streak().front()->children().front()->text(), "1");
  leaveBattle(game);
  ASSERT_EQ(game.layer(), LayerId::WorkdayEvent);
  EXPECT_THAT(game.sent<MessageGetPVPPlayers>(), SizeIs(2)) << "once for each visit";
  EXPECT_TRUE(game.shows(std::to_string(game.serverRole().pvpEvent.points)));
  EXPECT_TRUE(game.shows(strf("PVP_AP_LEFT", game.serverRole().base.pp)));
  game.photograph("weekend");

  game.tap(str("RULE"));
  game.photograph("weekend-rules");
  game.tap(str("BACK"));
  game.tapInRow(str("LASTTOP10"), str("WEEKEND_PVP_SHOP"));
  EXPECT_EQ(game.player->shop.shopKind, ShopKind::Weekend);
  game.tap(str("BACK"));
  game.server.with([](GameWorld& world) { return world.role().pvpEvent.points = 28'600; });
  game.tap(str("TOP10"));
  game.photograph("weekend-top10");
  game.tap(str("BACK"));
  EXPECT_EQ(game.role().pvpEvent.rank, 4) << "the rank is taken from the list";

  game.role().base.pp = 0;
  game.role().base.ppTime = DateTime::now();
  game.tap(str("CHALLENGE"));
  game.tap(str("CONFIRM"));  // the offer of a refill
  game.stage.run(1);
  EXPECT_GT(game.role().base.pp, 0);
  EXPECT_TRUE(game.shows(strf("PVP_AP_LEFT", game.role().base.pp)));
  EXPECT_THAT(game.sent<MessagePVPStart>(), SizeIs(1));
}

TEST(WeekendMatch, BeginsUnderThePlayer) {
  Game game;
  game.setTime(5, 10, -1);
  openWeekend(game);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  game.passTime(62);
  game.stage.run(1.1f);
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));
  game.tap(str("CHALLENGE"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(WeekendMatch, EndsUnderThePlayer) {
  Game game(Stage::With);
  game.setTime(6, 21, 59);
  game.arrange([](GameWorld& world) { world.role().pvpEvent.points = 2100; });
  openWeekend(game);
  game.passTime(120);
  game.stage.run(1.1f);
  EXPECT_TRUE(game.shows(str("EVENT_MAIN_TIME_OVER")));
  game.tap(str("TOP10"));
  game.dismiss(str("E_EVENT_CLOSE"));
  EXPECT_EQ(game.layer(), LayerId::Main);

  openWeekend(game);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  game.photograph("weekend-closed");
  game.tap(str("TOP10"));
  game.tap(str("CHALLENGE"));
  game.tap(str("COMMON_CLOSE"));  // the tap went through to the opponent's card
  EXPECT_THAT(game.sent<MessagePVPTop10>(), SizeIs(1));
  EXPECT_THAT(game.sent<MessagePVPStart>(), IsEmpty());

  game.tap(str("LASTTOP10"));
  game.all<CellList>().at(0)->setContentOffset({0, 0});
  EXPECT_TRUE(game.shows("57"));
  EXPECT_TRUE(game.shows(str("PVP_ALL_PTS", 2100)));
  game.photograph("weekend-last");
}

}  // namespace
}  // namespace kelvara
