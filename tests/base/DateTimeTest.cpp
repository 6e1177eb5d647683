#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "base/Clock.h"
#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Json.h"

namespace kelvara {
namespace {

constexpr int64_t kMonday = 1'714'953'600;  // 2024-05-06 00:00:00 UTC
constexpr char kUtc[] = "UTC0", kChina[] = "CST-8", kNewYork[] = "EST5EDT,M3.2.0,M11.1.0";

void setZone(const char* zone) {
  setenv("TZ", zone, 1);
  tzset();
}

class DateTimeTest : public testing::Test {
 protected:
  DateTimeTest() { setZone(kUtc); }
};

TEST_F(DateTimeTest, RollsOverWhatIsOutOfRange) {
  struct Case {
    DateTime time;
    const char* text;
    int dayOfWeek, dayOfYear;
  };
  const Case cases[] = {
      {{2024, 2, 30, 0, 0, 0}, "2024-03-01 00:00:00", 4, 60},
      {{2024, 13, 1, 0, 0, 0}, "2025-01-01 00:00:00", 2, 0},
      {{2024, 12, 31, 23, 59, 59}, "2024-12-31 23:59:59", 1, 365},
      {{2024, 5, 5, 25, -1, 60}, "2024-05-06 01:00:00", 0, 126},
      {{1969, 12, 31, 0, 0, 0}, "1970-01-01 00:00:00", 3, 0},
      {DateTime(-5), "1970-01-01 00:00:00", 3, 0},
      {DateTime(INT64_MAX), "1970-01-01 00:00:00", 3, 0},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(c.time.toString(), c.text);
    EXPECT_EQ(c.time.dayOfWeek, c.dayOfWeek) << c.text;
    EXPECT_EQ(c.time.dayOfYear, c.dayOfYear) << c.text;
  }
}

TEST_F(DateTimeTest, ReadsTextAsFarAsItGoes) {
  const std::pair<const char*, const char*> cases[] = {
      {"2024-05-06 23:59:58", "2024-05-06 23:59:58"},
      {"2024-05-06", "2024-05-06 03:04:05"},
      {"2024/5/6T7 8", "2024-05-06 07:08:05"},
      {" +2024- 05-06  7", "2024-05-06 07:04:05"},
      {"2024-05-06 x7:08:09", "2024-05-06 03:04:05"},
      {"2024-05-36", "2024-06-05 03:04:05"},
      {"99999-05-06", "2020-01-02 03:04:05"},
      {"+-5", "2020-01-02 03:04:05"},
      {"no date", "2020-01-02 03:04:05"},
      {"", "2020-01-02 03:04:05"},
  };
  for (const auto& [text, expected] : cases) {
    DateTime time(2020, 1, 2, 3, 4, 5);
    time.setTime_Str(text);
    EXPECT_EQ(time.toString(), expected) << text;
  }
  DateTime none;
  none.setTime_Str("");
  EXPECT_EQ(none, DateTime()) << "an empty text leaves the time unset";
}

TEST_F(DateTimeTest, WritesItsTexts) {
  const DateTime time(2024, 5, 6, 7, 8, 9);
  EXPECT_EQ(time.toLongTimeString(), "07:08:09");
  EXPECT_EQ(time.toISO8601String(), "2024-05-06T07:08:09");
  EXPECT_EQ(DateTime().toString(), "0000-00-00 00:00:00");
  EXPECT_EQ(DateTime().toISO8601String(), "0-00-00T00:00:00");
}

TEST_F(DateTimeTest, TravelsAsSixteenBytesAndSixMembers) {
  const DateTime time(2024, 5, 7, 8, 9, 10);
  SocketPackage package;
  create(time, package);
  EXPECT_EQ(package.bytes(), std::string_view("\xE8\7\5\0\7\0\x8\0\x9\0\xA\0\1\0\x7F\0", 16));
  EXPECT_EQ(createToJson(time),
            R"({"year":2024,"month":5,"day":7,"hour":8,"minute":9,"second":10})");

  DateTime back(2020, 1, 2, 3, 4, 5);
  EXPECT_FALSE(parseFromJson(back, R"({"year":2024,"month":5,"day":7,"hour":8,"second":9})"));
  EXPECT_EQ(back.toString(), "2024-05-07 08:04:05");
}

TEST_F(DateTimeTest, FollowsTheZoneAndItsDaylightSaving) {
  setZone(kNewYork);
  EXPECT_EQ(DateTime(2024, 1, 1, 0, 0, 0).getTime_t() % 86400, 5 * 3600);
  EXPECT_EQ(DateTime(2024, 7, 1, 0, 0, 0).getTime_t() % 86400, 4 * 3600);
  EXPECT_EQ(DateTime(kMonday).toString(), "2024-05-05 20:00:00");
}

TEST_F(DateTimeTest, GameDaysBeginAtTheSameMomentInEveryZone) {
  const int64_t midnight = kMonday - 8 * 3600;  // Monday in China
  for (const char* zone : {kUtc, kChina, kNewYork}) {
    setZone(zone);
    const DateTime before(midnight - 1), first(midnight), last(midnight + 86399);
    EXPECT_EQ(before.date().getTime_t(), midnight - 86400) << zone;
    EXPECT_EQ(first.date(), first) << zone;
    EXPECT_EQ(last.date(), first) << zone;
    EXPECT_EQ(before.getDayIndex() + 1, first.getDayIndex()) << zone;
    EXPECT_EQ(last.getDayIndex(), 19849) << zone;
    EXPECT_EQ(before.getWeekIndex() + 1, first.getWeekIndex()) << zone;
    EXPECT_EQ(last.addDays(6).getWeekIndex(), first.getWeekIndex()) << zone;
  }
  setZone(kUtc);
  EXPECT_EQ(DateTime(3600).date(), DateTime(0)) << "no day begins before the epoch";
}

TEST_F(DateTimeTest, CountsAndCompares) {
  const DateTime time(2024, 5, 6, 23, 0, 0);
  EXPECT_EQ(time.addDays(-20000), DateTime(0));
  EXPECT_EQ(time.addDays(30000).toString(), "2106-06-26 23:00:00");
  EXPECT_EQ(time.addHours(1).addMinutes(-1).addSeconds(-1).toString(), "2024-05-06 23:58:59");
  EXPECT_EQ(DateTime::timeSpan(time, time.addHours(2)), -7200);
  EXPECT_TRUE(time.isIn(time, time));
  EXPECT_FALSE(time.isIn(time.addSeconds(1), time.addDays(1)));
  EXPECT_FALSE(time.isIn(time.addDays(-1), time.addSeconds(-1)));
  EXPECT_TRUE(DateTime::isSameDay(time, time.addHours(-23)));
  EXPECT_FALSE(DateTime::isSameDay(time, time.addHours(1)));

  const TimeSpan span(-1, -1, -1, -1);
  EXPECT_EQ(span.totalSeconds(), -90061);
  EXPECT_EQ(span.totalMinutes(), -1501);
  EXPECT_EQ(span.totalHours(), -25);
  EXPECT_EQ(span.totalDays(), -1);
  EXPECT_EQ(TimeSpan(30000, 0, 0, 0).totalDays(), 30000);
}

TEST_F(DateTimeTest, NowIsTheTimeOfTheServer) {
  Installed<Clock, SteppedClock> clock(1000);
  Installed<ServerClock> server;
  EXPECT_EQ(DateTime::now(), DateTime(1000))
      << "the device's time, until the first synchronisation";
  server->set(kMonday);
  clock->now += 5;
  EXPECT_EQ(DateTime::now().toString(), "2024-05-06 00:00:05");
}

TEST_F(DateTimeTest, WeeklyWindows) {
  const WeekHour overSunday{164, 4}, empty{5, 5};
  for (const int hour : {164, 165, 167, 0, 2}) EXPECT_TRUE(overSunday.isIn(hour)) << hour;
  for (const int hour : {4, 100, 163}) EXPECT_FALSE(overSunday.isIn(hour)) << hour;
  EXPECT_FALSE(empty.isIn(5));

  const DateTime monday(2024, 5, 6, 10, 30, 0);
  EXPECT_EQ((WeekHour{13, 14}.secondToStart(monday)), 9000);
  EXPECT_EQ((WeekHour{10, 11}.secondToStart(monday)), 604800 - 1800);
  EXPECT_EQ((WeekHour{10, 11}.secondToEnd(monday)), 1800);
}

TEST_F(DateTimeTest, TheNearestWeeklyWindowAnswers) {
  const DateTime monday(2024, 5, 6, 10, 0, 0);
  WeekHourList list;
  int32_t start = 0, end = 0;
  const auto window = [&] { return std::pair(start, end); };

  EXPECT_TRUE(list.isEmpty());
  EXPECT_EQ(list.secondToStart(monday, &start, &end), 604800);
  EXPECT_EQ(window(), std::pair(-1, -1));
  list.addWeekTime({10, 20});
  EXPECT_EQ(list.secondToStart(monday, &start, &end), 604800)
      << "a window that starts right now isn't the next one";
  EXPECT_EQ(window(), std::pair(-1, -1));

  list.addWeekTime({12, 18});
  list.addWeekTime({12, 19});
  EXPECT_EQ(list.secondToStart(monday, &start, &end), 7200);
  EXPECT_EQ(window(), std::pair(12, 18)) << "the first of two windows that start together";
  EXPECT_EQ(list.secondToEnd(monday), 8 * 3600);
  EXPECT_TRUE(list.isIn(13, &start, &end));
  EXPECT_EQ(window(), std::pair(10, 20));
  EXPECT_FALSE(list.isIn(20, &start, &end));
  EXPECT_EQ(window(), std::pair(-1, -1));
}

}  // namespace
}  // namespace kelvara
