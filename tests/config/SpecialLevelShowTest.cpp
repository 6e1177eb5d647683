#include <gtest/gtest.h>

#include <functional>

#include "TestFiles.h"
#include "base/Clock.h"
#include "config/BossConfig.h"
#include "config/ExpeditionManager.h"
#include "config/LevelInfoManager.h"
#include "config/SpecialLevelShow.h"

namespace kelvara {
namespace {

/// Whether an event is open in an hour of the week.
using IsOpen = std::function<bool(int32_t hour)>;

IsOpen in(std::vector<WeekHour> windows) {
  return [=](int32_t hour) {
    for (const WeekHour& window : windows)
      for (int32_t h = window.start; h != window.end; h = (h + 1) % kWeekHours)
        if (h == hour) return true;
    return false;
  };
}

/// Finds the current or next window by walking from hour to hour.
WindowTurn walk(const DateTime& now, const IsOpen& isOpen) {
  const auto open = [&](const DateTime& time) { return isOpen(time.getWeekHour()); };
  WindowTurn turn;
  turn.start = DateTime(now.year, now.month, now.day, now.hour, 0, 0);
  turn.running = open(turn.start);
  if (turn.running)
    while (open(turn.start.addHours(-1))) turn.start = turn.start.addHours(-1);
  else
    while (!open(turn.start)) turn.start = turn.start.addHours(1);
  turn.end = turn.start;
  while (open(turn.end)) turn.end = turn.end.addHours(1);
  return turn;
}

class SpecialLevelShowTest : public testing::Test {
 protected:
  SpecialLevelShowTest() {
    PVPConfigManager::instance().load("pvp");
    BossConfigManager::instance().Load("boss");
    GuildBossConfigManager::instance().load("guild");
    LevelInfoManager::instance().load("levels");
    ExpeditionManager::instance().Load("expedition");
  }

  /// Sets the clock to an hour of the week that begins on Monday, 6 May 2024.
  void setHour(int32_t weekHour, int32_t minute = 0) {
    clock->now = DateTime(2024, 5, 6, weekHour, minute, minute).getTime_t();
  }
  void everyHour(const std::function<void(const DateTime& now)>& check) {
    for (int32_t hour = 0; hour < kWeekHours; ++hour) {
      for (int32_t minute : {0, 59}) {
        setHour(hour, minute);
        SCOPED_TRACE(DateTime::now().toString());
        check(DateTime::now());
        if (HasFailure()) return;
      }
    }
  }

  TestFiles files{{
      {"pvp", R"(<R><SpecialLevel tip1="match" starttime="120" endtime="167"/></R>)"},
      {"boss", R"(<R><SpecialLevels><SpecialLevel eventdesc="boss">
          <BossLevel bossid="1" starttime="20" endtime="22"/>
          <BossLevel bossid="2" starttime="70" endtime="75"/>
          <BossLevel bossid="3" starttime="150" endtime="168"/>
        </SpecialLevel></SpecialLevels></R>)"},
      {"guild", R"(<R><SpecialLevels><SpecialLevel eventdesc="guild boss">
          <BossLevel bossid="7" starttime="0" endtime="5"/></SpecialLevel></SpecialLevels></R>)"},
      {"levels", R"(<R>
          <WorkdayEvent weid="6" type="4" tip1="second"><Time starttime="1" endtime="2"/></WorkdayEvent>
          <WorkdayEvent weid="5" type="4" tip1="first"><Time starttime="40" endtime="45"/>
            <Time starttime="164" endtime="4"/></WorkdayEvent>
          <WorkdayEvent weid="7" type="1" tip1="never"/>
          <WorkdayEvent weid="8" type="2"><Time starttime="0" endtime="168"/></WorkdayEvent>
          <WorkdayEvent weid="9" type="3"><Time starttime="0" endtime="100"/>
            <Time starttime="50" endtime="60"/></WorkdayEvent></R>)"},
      {"expedition", R"(<R><ExpeditionLevels starttime="0" endtime="120"/></R>)"},
  }};
  Installed<Clock, SteppedClock> clock;
  Installed<ServerClock> server;
  Installed<PVPConfigManager> matches;
  Installed<BossConfigManager> bosses;
  Installed<GuildBossConfigManager> guildBosses;
  Installed<LevelInfoManager> levels;
  Installed<ExpeditionManager> expedition;
  SpecialLevelShow timetable;
};

TEST_F(SpecialLevelShowTest, GivesTheRunningOrNextWindowAtEveryHourOfTheWeek) {
  const IsOpen match = in({{120, 167}}), boss = in({{20, 22}, {70, 75}, {150, 0}});
  const WindowTurn wholeWeek{true, DateTime(2024, 5, 6, 0, 0, 0), DateTime(2024, 5, 13, 0, 0, 0)};
  everyHour([&](const DateTime& now) {
    EXPECT_EQ(timetable.getWeekendShow(), (EventShow{"match", 0, walk(now, match)}));
    EXPECT_EQ(timetable.getBossShow(), (EventShow{"boss", 5, walk(now, boss)}));
    EXPECT_EQ(timetable.getGuildBossShow(), (EventShow{"guild boss", 6, walk(now, in({{0, 5}}))}));
    EXPECT_EQ(timetable.getWorkDayShow(4),
              (EventShow{"first", 4, walk(now, in({{40, 45}, {164, 4}}))}));
    EXPECT_EQ(timetable.getWorkDayShow(2)->window, wholeWeek);
    EXPECT_EQ(timetable.getExpeditionShow(), walk(now, in({{0, 120}})));

    const int32_t hour = now.getWeekHour();
    const auto current = timetable.getCurrentShow();
    EXPECT_EQ(current, match(hour)  ? timetable.getWeekendShow()
                       : boss(hour) ? timetable.getBossShow()
                                    : std::nullopt);
  });
  const EventShow withoutTimes = timetable.getWorkDayShow(1).value();
  EXPECT_EQ(withoutTimes.text, "never");
  EXPECT_FALSE(withoutTimes.window.running);
  EXPECT_EQ(timetable.getWorkDayShow(9), std::nullopt);
}

TEST_F(SpecialLevelShowTest, OfWindowsInsideEachOtherOneThatRunsAnswers) {
  const auto at = [](int32_t hour) { return DateTime(2024, 5, 6, hour, 0, 0); };
  for (const auto& [hour, start, end] : {std::tuple(10, 0, 100), {55, 50, 60}, {70, 0, 100}}) {
    setHour(hour);
    EXPECT_EQ(timetable.getWorkDayShow(3)->window, (WindowTurn{true, at(start), at(end)})) << hour;
  }
}

TEST_F(SpecialLevelShowTest, MatchJourneyAndWheelMayRunOverTheEndOfTheWeek) {
  files["pvp"] = R"(<R><SpecialLevel starttime="164" endtime="4"/></R>)";
  matches->load("pvp");
  bosses->clear();
  expedition->starttime = timetable.slotShop.starttime = 164;
  expedition->endtime = timetable.slotShop.endtime = 4;
  everyHour([&](const DateTime& now) {
    const WindowTurn turn = walk(now, in({{164, 4}}));
    const EventShow match{"", EventShow::WeekendPvp, turn};
    EXPECT_EQ(timetable.getWeekendShow(), match);
    EXPECT_EQ(timetable.getCurrentShow(), turn.running ? std::optional(match) : std::nullopt);
    EXPECT_EQ(timetable.getExpeditionShow(), turn);
    QuickEventShow show;
    timetable.getAllQuickEventShow(show);
    EXPECT_EQ(show.events[QuickEventShow::SlotShop].running, turn.running);
  });
  expedition->starttime = 0;
  expedition->endtime = -1;
  EXPECT_FALSE(timetable.getExpeditionShow().running) << "a negative end closes it";
}

TEST_F(SpecialLevelShowTest, QuickEventsKeepTheDatesOfWhatDoesNotRun) {
  timetable.slotShop.starttime = 3, timetable.slotShop.endtime = 6;
  timetable.exchangeShop.starttime = 6, timetable.exchangeShop.endtime = 3;
  guildBosses->clear();
  setHour(4, 30);
  QuickEventShow show;
  const WindowTurn old{true, DateTime(1000), DateTime(2000)};
  show.events.fill(old);
  EXPECT_TRUE(timetable.getAllQuickEventShow(show));

  const WindowTurn over{false, old.start, old.end};
  EXPECT_EQ(show.events[QuickEventShow::DailyBoss], over);
  EXPECT_EQ(show.events[QuickEventShow::GuildBoss], old) << "no guild boss, so the dates stay";
  EXPECT_EQ(show.events[QuickEventShow::WeekendPvp], over);
  EXPECT_EQ(show.events[QuickEventShow::Festival], old) << "only the server sets these dates";
  EXPECT_EQ(show.events[QuickEventShow::SlotShop], walk(DateTime::now(), in({{3, 6}})));
  EXPECT_EQ(show.events[QuickEventShow::Expedition], walk(DateTime::now(), in({{0, 120}})));
  EXPECT_EQ(show.events[QuickEventShow::ExchangeShop], over);

  setHour(168 - 12);
  expedition->clear();
  matches->clear();
  bosses->clear();
  EXPECT_FALSE(timetable.getAllQuickEventShow(show));
}

TEST_F(SpecialLevelShowTest, KnowsNothingOfMissingTables) {
  files["pvp"] = R"(<R><SpecialLevel ap=""/></R>)";
  matches->load("pvp");
  EXPECT_EQ(timetable.getPVPConfig()->ap, 0);
  for (const char* file : {"pvp", "boss", "guild"}) files[file] = "<R/>";
  EXPECT_FALSE(matches->load("pvp"));
  EXPECT_FALSE(bosses->Load("boss"));
  EXPECT_FALSE(guildBosses->load("guild"));
  EXPECT_EQ(timetable.getPVPConfig(), nullptr);
  EXPECT_EQ(timetable.getCurrentShow(), std::nullopt);
  EXPECT_EQ(timetable.getWeekendShow(), std::nullopt);
  EXPECT_EQ(timetable.getGuildBossShow(), std::nullopt);
}

TEST_F(SpecialLevelShowTest, WindowsOfTheDayReachOverMidnight) {
  const auto secondsLeft = [](const DateTime& now, const IsOpen& isOpen) {
    const WindowTurn turn = walk(now, isOpen);
    return turn.running ? DateTime::timeSpan(turn.end, now) : -1;
  };
  const IsOpen noon = [](int32_t hour) { return hour % 24 == 12; };
  const IsOpen night = [](int32_t hour) { return hour % 24 >= 22 || hour % 24 < 3; };
  everyHour([&](const DateTime& now) {
    EXPECT_EQ(ActivityInfo::isIn(now, 12, 13), secondsLeft(now, noon));
    EXPECT_EQ(ActivityInfo::isIn(now, 22, 3), secondsLeft(now, night));
  });
}

}  // namespace
}  // namespace kelvara
