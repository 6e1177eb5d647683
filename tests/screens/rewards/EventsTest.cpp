#include "config/Tables.h"
#include "net/messages/CardMessages.h"
#include "net/messages/RewardMessages.h"
#include "screens/EventHub.h"
#include "screens/rewards/RewardRules.h"
#include "server/TimedEvents.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"
#include "ui/kit/Send.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using testing::Contains, testing::StartsWith;

void openPage(Game& game, int page) {
  game.open(LayerId::Main);  // which fetches the running events
  game.openPage(page);
}

TEST(Activities, OneTurnsClaimableWhenItsHoursBegin) {
  Game game(Stage::With);
  game.setTime(1, 17);
  game.open(LayerId::Activity);
  game.stage.run(1);
  game.photograph("activities");
  EXPECT_THAT(game.texts(), Contains(StartsWith("In 0:59:")));
  game.tapInRow("A warm meal", str("REWARD_RECEIVE"));
  EXPECT_TRUE(game.sent<MessageActivityGet>().empty());

  game.setTime(1, 18);
  game.stage.run(1.1f);
  EXPECT_TRUE(game.shows(str("ACTIVITY_CANGET")));
  const int32_t ap = game.server.with([](GameWorld& world) {
    regenerate(world);
    return world.base().ap;
  });
  game.tapInRow("A warm meal", str("REWARD_RECEIVE"));
  if (showsRewards(game)) skipRewards(game);
  EXPECT_EQ(game.role().base.ap, ap + 30);
  EXPECT_THAT(game.texts(), Contains(StartsWith("In 17:59:")));
  EXPECT_EQ(game.role().activity, game.serverRole().activity);
}

TEST(Activities, OutliveAClockThatWasAhead) {
  Game game;
  constexpr int64_t kAhead = 60 * 86'400;
  const auto claimMeal = [&] {
    game.open(LayerId::Main);
    game.open(LayerId::Activity);
    game.stage.run(1);
    game.tapInRow("A warm meal", str("REWARD_RECEIVE"));
    skipRewards(game);
  };
  game.setTime(1, 18);
  game.passTime(kAhead);
  claimMeal();
  game.passTime(-kAhead);
  game.arrange([](GameWorld&) {});
  game.passTime(86'400);
  claimMeal();
  EXPECT_EQ(game.sent<MessageActivityGet>().size(), 2u);
  for (const auto& [type, event] : game.server.with(timedEvents))
    EXPECT_TRUE(DateTime::now().isIn(event.start, event.end)) << type;
}

TEST(Activities, TheFirstDayHasItsGifts) {
  Game game(Game::Newcomer);
  game.setTime(1, 12);
  game.open(LayerId::Activity);
  game.stage.run(1);
  for (const char* gift : {"A warm meal", "Pay day"}) {
    game.tapInRow(gift, str("REWARD_RECEIVE"));
    skipRewards(game);
  }
  EXPECT_EQ(game.sent<MessageActivityGet>().size(), 2u);
  EXPECT_GE(countOf(game.role().festivalMoney, 0), common().RogEventMoney)
      << "the gifts cover the fee on the lost roads";
}

TEST(Activities, ATaskLeadsToItsPlaceIsPaidAndComesBackOnTheNextDay) {
  Game game;
  const auto visit = [&] {
    game.open(LayerId::Activity);
    game.stage.run(1);
  };
  const auto draw = [&](int32_t offer) {
    send(MessageBuyCard{offer}, &game.scene(), on<MessageReturnBuyCard>([] {}),
         onCode("E_NOT_FIND_GOODS"_code, [] {}));
    game.settle();
  };
  draw(77);  // refused, so it doesn't count
  visit();
  game.tapInRow("New faces", str("REWARD_TO_GO"));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
  draw(1);
  visit();
  const int32_t gold = game.serverRole().base.gold;
  game.tapInRow("New faces", str("REWARD_RECEIVE"));
  skipRewards(game);
  EXPECT_EQ(game.role().base.gold, gold + 2000);
  EXPECT_FALSE(game.shows("New faces"));

  game.open(LayerId::Menu);
  game.setTime(2, 1);
  visit();
  game.tapInRow("New faces", str("REWARD_TO_GO"));
}

TEST(Activities, EachTypeOfTaskHasItsPlace) {
  Game game;
  for (const auto& [type, layer] : {std::pair(100, 4),
                                    {101, 5},
                                    {102, 55},
                                    {103, 10},
                                    {104, 44},
                                    {105, 44},
                                    {106, 44},
                                    {107, 85},
                                    {108, 73},
                                    {109, 62},
                                    {110, 4}}) {
    const EventReward task{.type = type, .rewardInfos = {{}}};
    withReply(game, MessageReturnGetEventRewardInfo{.events = {{type, task}}},
              [&] { game.open(LayerId::Activity); });
    game.tap(str("REWARD_TO_GO"));
    EXPECT_EQ(game.layer(), layer) << type;
  }
}

TEST(Activities, ATaskTellsHowManyElixirsItBrings) {
  Game game;
  EventReward task{.type = 103, .rewardInfos = {{}}};
  task.rewardInfos[0].rewards.pushCardEvolvePill({.id = 1, .count = 5});
  withReply(game, MessageReturnGetEventRewardInfo{.events = {{103, task}}},
            [&] { game.open(LayerId::Activity); });
  EXPECT_TRUE(game.shows("5"));
}

TEST(Activities, ATaskAboveThePlayersLevelIsLocked) {
  Game game(Stage::With);
  game.role().base.level = 20;
  game.open(LayerId::Activity);
  game.stage.run(1);
  for (int i = 0; i < 2; ++i) game.stage.drag({300, 200}, {300, 700});
  game.stage.run(1);
  game.photograph("tasks");
  EXPECT_TRUE(game.shows(str("SLOT_UNLOCK_LEVEL", 30)));
  EXPECT_EQ(game.sprites("UI/Scene/tag_msnLck.png").size(), 2u);
}

TEST(Activities, TasksShowTheirFirstOpenStepInTheOrderOfTheirLevels) {
  Game game;
  const DateTime now = DateTime::now();
  const auto running = [&](int32_t type, std::vector<EventRewardInfo> steps) {
    return std::pair(type,
                     EventReward{.type = type, .start = now, .end = now, .rewardInfos = steps});
  };
  const std::vector<Task> tasks = openTasks({
      running(14, {{}}),
      running(100, {{.unlockLevel = 9}}),
      running(101, {{.unlockLevel = 3, .received = 1}, {.unlockLevel = 50}}),
      running(102, {{.received = 1}}),
      {103, {.type = 103, .rewardInfos = {{.unlockLevel = 60}}}},  // outside its period
  });
  using testing::Field;
  EXPECT_THAT(tasks, testing::ElementsAre(Field(&Task::type, 103), Field(&Task::index, 1u),
                                          Field(&Task::type, 100)));
}

TEST(EventPages, TheTimeIsToldFromThreeDaysBeforeUntilTheEnd) {
  Game game;
  const auto startingIn = [](int64_t seconds) {
    const DateTime start = DateTime::now().addSeconds(seconds);
    return periodText({.start = start, .end = start.addDays(1)});
  };
  EXPECT_EQ(startingIn(259'201), "");
  EXPECT_EQ(startingIn(259'200), str("EVENT_START_TIME", 11, 17, 12));
  EXPECT_EQ(startingIn(0), str("EVENT_END_TIME", 11, 15, 12));
  EXPECT_EQ(startingIn(-86'401), "");
}

TEST(EventPages, ALevelStepWithAChestSendsTheChoice) {
  Game game(Stage::With);
  openPage(game, HubPage::Level);
  game.stage.run(1);
  game.photograph("event-level");
  game.tapInRow(strf("ACTIVITY_GIFT_COUNT", 10, 10), str("REWARD_RECEIVE"));
  const auto icons = game.all<RewardIcon>();
  game.tap(icons[icons.size() - 2]->picture());  // the third of the chest's four
  game.tap(str("CONFIRM"));
  skipRewards(game);
  const auto request = game.sent<MessageReceiveEventReward>().at(0);
  EXPECT_EQ(std::tuple(request.type, request.step, request.choice), std::tuple(14, 15, 2));
  EXPECT_FALSE(game.shows("65/15"));
  EXPECT_TRUE(game.shows("65/30"));
}

TEST(EventPages, TheInnkeeperMovesAtOnceAndThenEveryFewSecondsForOneSecond) {
  Game game;
  std::string frames = "sheet picture=109_1.png\n";
  for (int number = 1; number <= 15; ++number)
    frames += fmt::format("frame 109_1_{:02}.png x=0 y=0 width=60 height=60\n", number);
  std::filesystem::create_directories(game.files.path("card/EnmotionAni"));
  game.files.write("card/EnmotionAni/109_1.plist", frames);
  openPage(game, HubPage::Level);
  const size_t atRest = game.nodes().size();
  const auto moves = [&] { return game.nodes().size() > atRest; };
  EXPECT_TRUE(game.runUntil(moves, 1));
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(game.runUntil(std::not_fn(moves), 1.1f));
    EXPECT_FALSE(game.runUntil(moves, 1.8f));
    EXPECT_TRUE(game.runUntil(moves, 5));
  }
}

TEST(EventPages, FollowTheirFileWhenAPlayerComesBackAndKeepWhatTheyHaveUsed) {
  Game game;
  game.server.with([](GameWorld& world) {
    auto& stored = world.state<TimedEvents>().events;  // made to look like an older file's
    for (auto& [type, event] : stored) event.end = event.end.addDays(-20);
    auto expected = stored;
    EventRewardInfo& step = stored[EventReward::Level].rewardInfos.at(1);
    step.rewards = {};
    step.countLimit = 4, step.count = 1;
    expected[EventReward::Level].rewardInfos[1].count = 7;  // 3 of 10 are used
    auto& offers = stored[EventReward::Festival].exchangeInfos;
    offers.at(0).count = 30, offers[0].used = 12;
    offers.at(1).used = 1;
    std::swap(offers[0], offers[1]);
    expected[EventReward::Festival].exchangeInfos[0].used = 10;
    expected[EventReward::Festival].exchangeInfos[1].used = 1;
    stored.erase(EventReward::ContinuousPay);
    stored[7].type = 7;

    world.loadStates(world.saveStates());
    EXPECT_EQ(world.state<TimedEvents>().events, expected);
  });
}

TEST(EventPages, PaymentsCountBySumAndByDayAndOnlyTheFirstKnowsOfUsedUpSteps) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    countRecharge(world, 60);
    countRecharge(world, 300);
    for (auto& [type, event] : world.state<TimedEvents>().events)
      event.rewardInfos[0].count = 0, event.rewardInfos[0].countLimit = 5;
  });
  openPage(game, HubPage::Pay);
  EXPECT_TRUE(game.shows("360/60"));
  EXPECT_EQ(game.sprites("UI/BonusMenu/tag_ing2.png").size(), 1u);

  openPage(game, HubPage::ContinuousPay);
  game.tap(str("EVENT_HELP"));
  EXPECT_FALSE(game.shows("Buy rubies on one day"));
  game.tap(str("BACK"));
  game.photograph("event-days");
  EXPECT_TRUE(game.sprites("UI/BonusMenu/tag_ing2.png").empty());
  EXPECT_EQ(game.sprites("UI/BonusMenu/tag_ing.png").size(), 2u);
  game.tapInRow("Buy rubies on one day", str("REWARD_RECEIVE"));
  game.dismiss(str("E_REWARD_CANNOT_RECEIVE"));
  EXPECT_EQ(game.server.with([](GameWorld& world) {
    return world.state<TimedEvents>().counts[EventReward::ContinuousPay];
  }),
            1);
}

}  // namespace
}  // namespace kelvara
