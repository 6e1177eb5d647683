#include "ClockFixture.h"
#include "Samples.h"
#include "config/SpecialEventRewardConfig.h"
#include "model/ActivityRecords.h"
#include "model/RewardEvent.h"
#include "tests/config/TestFiles.h"

namespace kelvara {
namespace {

DateTime at(const char* text) {
  DateTime time;
  time.setTime_Str(text);
  return time;
}

class RewardEvents : public ClockFixture {
 protected:
  void setNow(const char* text) { clock->now = at(text).getTime_t(); }
};

EventReward event(int32_t type) {
  EventReward event;
  event.type = type;
  event.start = at("2024-05-01 00:00:00");
  event.end = at("2024-05-03 12:00:00");
  event.rewardInfos.resize(1);
  event.exchangeInfos.resize(2);
  event.times = {{9, 9, {}},                                   // never
                 {164, 4, std::vector<EventRewardInfo>(3)},    // Sunday 20:00 to Monday 04:00
                 {134, -1, std::vector<EventRewardInfo>(6)}};  // from Saturday 14:00
  event.dates = {{at("2024-05-03"), at("2024-05-04"), std::vector<EventRewardInfo>(4)},
                 {at("2024-05-12"), at("2024-05-13"), std::vector<EventRewardInfo>(5)}};
  return event;
}

TEST_F(RewardEvents, TravelInTheirOrder) {
  const EventRewardInfo step{"a", "b", "c", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, money(12)};
  const std::string stepBytes = wire("w5 w1 w1 w12 w1 w2 w3 w4 sa sb b10 b11 sc w6 w7 w8 w9");
  const EventExchangeOffer offer{1, "a", 2, 3, 4, 5, 6, 7, money(8), money(9)};
  expectWire(EventReward{{{year(1), year(2), {step}}},
                         {{3, 4, {step}}},
                         5,
                         "t",
                         year(6),
                         year(7),
                         {step, step},
                         {offer},
                         {}},
             wire("w5 st d6 d7 w2") + stepBytes + stepBytes +
                 wire("w1 w1 w1 w1 w9 w1 w1 w8 sa w2 w3 w4 w5 w6 w7 w1 d1 d2 w1") + stepBytes +
                 wire("w1 w3 w4 w1") + stepBytes);
  expectWire(EventDropInfo{1, {{2, 3, 4, 5}}}, wire("w1 w1 w2 w3 w4 w5"));
  expectWire(ActivityInfo{1, 2, 3, "a", "b", {{4, 5, year(6), year(7)}}, money(8)},
             wire("w1 w2 sa sb w1 w4 w5 d6 d7 w3 w1 w1 w8"));
  expectWire(PlayerActivityInfo{{{1, year(2)}}}, wire("w1 w1 d2"));
}

TEST_F(RewardEvents, RunInTheirPeriods) {
  struct Case {
    const char* now;
    int32_t type;
    bool isValid;
    size_t steps, offers;
    const char *start, *end;  // null: no period runs
  };
  const char *start = "2024-05-01 00:00:00", *end = "2024-05-03 12:00:00";
  const Case cases[] = {
      {"2024-05-03 12:00:00", EventReward::Festival, true, 1, 2, start, end},
      {"2024-05-03 12:00:01", EventReward::Festival, false, 0, 0, nullptr, nullptr},
      {"2024-05-03 12:00:01", 101, true, 0, 0, nullptr, nullptr},
      // The main period takes precedence over dates, and dates over hours of the week.
      {"2024-05-03 12:00:00", EventReward::Pay, true, 1, 2, start, end},
      {"2024-05-03 12:00:01", EventReward::Pay, true, 4, 0, "2024-05-03", "2024-05-04"},
      {"2024-05-12 22:00:00", EventReward::Pay, true, 5, 0, "2024-05-12", "2024-05-13"},
      {"2024-05-06 09:00:00", EventReward::Pay, false, 0, 0, nullptr, nullptr},
      {"2024-05-05 22:00:00", EventReward::Level, false, 0, 0, nullptr, nullptr},
      {"2024-05-05 22:00:00", EventReward::Pay, true, 3, 0, "2024-05-05 20:00:00",
       "2024-05-06 04:00:00"},
      {"2024-05-06 03:59:59", EventReward::Pay, true, 3, 0, "2024-05-05 20:00:00",
       "2024-05-06 04:00:00"},
      {"2024-05-06 04:00:00", EventReward::Pay, false, 0, 0, nullptr, nullptr},
      {"2024-06-30 23:00:00", EventReward::Pay, true, 3, 0, "2024-06-30 20:00:00",
       "2024-07-01 04:00:00"},
      {"2024-06-29 13:59:59", EventReward::Pay, false, 0, 0, nullptr, nullptr},
      {"2024-06-29 14:00:00", EventReward::Pay, true, 6, 0, "2024-06-29 14:00:00",
       "2024-07-01 00:00:00"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.now);
    setNow(c.now);
    const EventReward running = event(c.type);
    EXPECT_EQ(running.isValid(), c.isValid);
    EXPECT_EQ(running.getRewardsInfo().size(), c.steps);
    EXPECT_EQ(running.getExchangeInfo().size(), c.offers);
    DateTime from = year(1), to = year(2);
    running.getDate(from, to);
    EXPECT_EQ(from, c.start ? at(c.start) : year(1));
    EXPECT_EQ(to, c.end ? at(c.end) : year(2));
  }
}

TEST_F(RewardEvents, LoadFromDataFiles) {
  tinyxml2::XMLDocument document;
  document.Parse(R"(<Event type="4" title="Spring" starttime="2024-05-01" endtime="2024-05-03">
    <Date startdate="2024-06-01" enddate="2024-06-02" rewardid="1"/>
    <Time starttime="5" rewardid="1"/>
    <RewardInfo require="Pay 10" param1="10" unlockLevel="5"><Money value="3"/></RewardInfo>
    <RewardInfo count="2"/>
    <ExchangeInfo id="6"><Cost><Gold value="7"/></Cost><Goods><Money value="8"/></Goods></ExchangeInfo>
    <EventDrop type="9"><DropFestivalMoney id="1" count="2" rate="3"/></EventDrop>
  </Event>)");
  EventReward loaded;
  Installed<SpecialEventRewardConfig> special;
  EXPECT_FALSE(loaded.load(document)) << "there are no steps with id 1 yet";
  const TestFiles files{{{"special", R"(<Any><SpecialRewardInfos type="4" id="1">
    <RewardInfo/><RewardInfo/></SpecialRewardInfos></Any>)"}}};
  special->load("special");
  EXPECT_TRUE(loaded.load(document));

  EXPECT_EQ(loaded.end, at("2024-05-03"));
  ASSERT_EQ(loaded.dates.size(), 1u);
  EXPECT_EQ(loaded.dates[0].rewardInfos.size(), 2u);
  EXPECT_EQ(loaded.times,
            (std::vector<EventReward::EventTime>{{5, -1, loaded.dates[0].rewardInfos}}));
  ASSERT_EQ(loaded.rewardInfos.size(), 2u);
  EXPECT_EQ(loaded.rewardInfos[0],
            (EventRewardInfo{"Pay 10", "", "", 10, 0, 0, 0, 4, 5, 0, -1, -1, 0, 0, money(3)}));
  EXPECT_FALSE(loaded.rewardInfos[0].isUsedUp());
  EXPECT_EQ(loaded.rewardInfos[1].countLimit, 2);
  ASSERT_EQ(loaded.exchangeInfos.size(), 1u);
  EXPECT_EQ(loaded.exchangeInfos[0].goods, money(8));
  EXPECT_EQ(loaded.exchangeInfos[0].vip2, 0);
  EXPECT_EQ(loaded.dropInfos, (std::vector<EventDropInfo>{{9, {{0, 1, 2, 3}}}}));
}

TEST_F(RewardEvents, AStepTakesItsRewardsFromAText) {
  EventRewardInfo step;
  EXPECT_TRUE(step.parseRewardXml(R"(<reward><Money value="3"/></reward>)"));
  EXPECT_EQ(step.rewards, money(3));
  EXPECT_FALSE(step.parseRewardXml("4 rubies"));
  EXPECT_EQ(step.rewards, money(3));
}

constexpr int32_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

struct ActivityCase {
  int32_t type;
  std::vector<ActivityTime> times;
  const char *lastClaim, *now;
  int32_t result;
};

TEST_F(RewardEvents, ActivitiesCanBeClaimedOncePerWindow) {
  const std::vector<ActivityTime> noonAndEvening = {{12, 14, {}, {}}, {18, 20, {}, {}}};
  const std::vector<ActivityTime> late = {{20, 24, {}, {}}};
  const std::vector<ActivityTime> dated = {{-1, 0, at("2024-05-07"), at("2024-05-08")}};
  const std::vector<ActivityTime> twice = {dated[0], {25, 0, at("2024-05-11"), at("2024-05-12")}};
  const ActivityCase cases[] = {
      {1, noonAndEvening, "2024-05-05 12:00", "2024-05-06 12:30", 0},
      {1, noonAndEvening, "2024-05-06 12:30", "2024-05-06 12:40", 5 * kHour + 20 * kMinute},
      {1, noonAndEvening, "2024-05-06 12:30", "2024-05-06 21:00", 15 * kHour},
      {1, noonAndEvening, "2024-05-05 19:00", "2024-05-06 09:00", 3 * kHour},
      {1, noonAndEvening, "2024-05-06 11:59", "2024-05-06 13:59:59", 0},
      {1, noonAndEvening, "2024-05-06 11:59", "2024-05-06 14:00", 4 * kHour},
      {1, late, "2024-05-06 20:00", "2024-05-06 23:00", 21 * kHour},
      {1, late, "2024-05-05 20:00", "2024-05-06 23:59", 0},
      {1, dated, "2024-05-06 00:00", "2024-05-06 23:00", kHour},
      {1, dated, "2024-05-06 00:00", "2024-05-07 10:00", 0},
      {1, dated, "2024-05-07 10:00", "2024-05-07 11:00", -1},
      {1, twice, "2024-05-07 10:00", "2024-05-10 00:00", kDay},
      {1, {}, "2024-05-07 10:00", "2024-05-07 11:00", -1},
      // Others return how long they stay open, or as a negative number how soon they open.
      {2, noonAndEvening, "", "2024-05-06 13:00", kHour},
      {2, noonAndEvening, "", "2024-05-06 17:00", -kHour},
      {2, noonAndEvening, "", "2024-05-06 21:00", -15 * kHour},
      {2, {{22, 2, {}, {}}}, "", "2024-05-06 23:00", 3 * kHour},
      {2, dated, "", "2024-05-06 00:00", -kDay},
      {2, dated, "", "2024-05-07 23:00", kHour},
      {2, dated, "", "2024-05-08 00:00", ActivityInfo::kNever},
      {2, twice, "", "2024-05-09 23:59:59", ActivityInfo::kNever},  // for two days after an end
      {2, twice, "", "2024-05-10 00:00", -kDay},
  };
  for (const ActivityCase& c : cases) {
    ActivityInfo activity;
    activity.type = c.type;
    activity.times = c.times;
    EXPECT_EQ(activity.canGet(at(c.lastClaim), at(c.now)), c.result) << c.type << " " << c.now;
  }
  ActivityInfo never{.type = 1, .name = {}, .text = {}, .times = {}, .rewards = {}};
  EXPECT_EQ(never.canGet({}, at("2024-05-06 03:00")), 0);
}

TEST_F(RewardEvents, ANewPlayerWaitsForTheNextHoursButNotForADateThatHasCome) {
  const DateTime now = at("2024-05-06 12:30");
  ActivityInfo activity;
  activity.type = ActivityInfo::kOncePerWindow;
  activity.times = {{12, 14, {}, {}}};
  EXPECT_GT(activity.canGet(activity.getInitTime(now), now), 0);
  activity.times = {{-1, -1, at("2024-05-01 00:00"), at("2024-06-01 00:00")}};
  EXPECT_EQ(activity.canGet(activity.getInitTime(now), now), 0);
}

TEST_F(RewardEvents, ClaimsAreKeptByActivity) {
  PlayerActivityInfo claims;
  DateTime time = year(9);
  EXPECT_FALSE(claims.getTime(1, time));
  EXPECT_EQ(time, year(9));
  claims.setTime(1, year(1));
  claims.setTime(2, year(2));
  claims.setTime(1, year(3));
  EXPECT_EQ(claims, (PlayerActivityInfo{{{1, year(3)}, {2, year(2)}}}));
}

}  // namespace
}  // namespace kelvara
