#include "config/Tables.h"
#include "screens/pvp/ArenaRules.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

/// In the week that begins on Monday, 13 November 2023.
DateTime at(int16_t weekday, int16_t hour, int16_t minute = 0, int16_t second = 0) {
  return {2023, 11, static_cast<int16_t>(13 + weekday), hour, minute, second};
}

std::vector<Card> oneCard(bool female) {
  for (const int32_t id : tables().all().cardGuide)
    if (makeCard(id, 1, 1).isFemale() == female) return {makeCard(id, 1, 1)};
  return {};
}

CompeteMode arena(int32_t type, int32_t start = 0, int32_t end = 22) {
  CompeteMode mode;
  mode.type = type;
  mode.startdayhour = start;
  mode.enddayhour = end;
  return mode;
}

EntireCompeteConfig event(int32_t start, int32_t end) {
  EntireCompeteConfig config;
  config.starttime = start;
  config.endtime = end;
  config.dailycount = 5;
  return config;
}

EntireCompeteMode entire(int32_t type) {
  EntireCompeteMode mode;
  mode.type = type;
  return mode;
}

TEST(ArenaRules, Clocks) {
  Game game;
  const std::pair<std::string, const char*> cases[] = {
      {windowText(arena(1), at(1, 21, 59, 59)), "0:00:01 left"},
      {windowText(arena(1), at(1, 22)), "Closed for today"},
      {windowText(arena(1, 20, 2), at(1, 23)), "3:00:00 left"},
      {windowText(arena(1, 20, 2), at(1, 1, 30)), "0:30:00 left"},
      {windowText(arena(1, 20, 2), at(1, 12)), "Closed for today"},
      {windowText(arena(1, 12, 12), at(1, 12)), "Closed for today"},
      {cooldownText(75 * 60 + 7), "75:07"},
      {windowText(event(60, 142), at(0, 10)), "Begins in 50:00:00"},
      {windowText(event(60, 142), at(4, 21, 30)), "24:30:00 left"},
      {windowText(event(60, 142), at(5, 22)), ""},
      {windowText(event(130, 10), at(0, 9)), "1:00:00 left"},
  };
  for (const auto& [shown, expected] : cases) EXPECT_EQ(shown, expected);
}

TEST(ArenaRules, RefusalsComeInTheirOrder) {
  Game game;
  const std::vector<Card> woman = oneCard(true), man = oneCard(false), none;
  const DateTime noon = at(1, 12);
  const EntireCompeteConfig open = event(10, 142);
  const std::pair<const char*, const char*> cases[] = {
      {whyNoJoin(arena(3), man, none), "E_COMPETE_DECK_ERROR3"},
      {whyNoJoin(arena(1), none, man), "E_COMPETE_DECK_ERROR"},
      {whyNoJoin(arena(3), woman, none), "E_COMPETE_DEF_DECK_EMPTY"},
      {whyNoJoin(arena(3), woman, man), "E_COMPETE_DEF_DECK_ERROR3"},
      {whyNoJoin(arena(3), woman, woman), nullptr},
      {whyNoFight(arena(3, 20, 2), noon, false, man), "E_DAILY_RANK_CLOSE"},
      {whyNoFight(arena(3), noon, false, man), "E_PVP_NOT_CD"},
      {whyNoFight(arena(3), noon, true, man), "E_COMPETE_DECK_ERROR3"},
      {whyNoFight(arena(3), noon, true, woman), nullptr},
      {whyNoFight(event(36, 36), entire(2), noon, 5, man), "E_ENTIRE_COMPETE_CLOSE"},
      {whyNoFight(event(0, -1), entire(2), noon, 5, man), "E_ENTIRE_COMPETE_CLOSE"},
      {whyNoFight(open, entire(2), noon, 5, man), "E_ENTIRE_COMPETE_DECK_ERROR3"},
      {whyNoFight(open, entire(3), noon, 5, woman), "E_ENTIRE_COMPETE_DECK_ERROR4"},
      {whyNoFight(open, entire(1), noon, 5, none), "E_ENTIRE_COMPETE_DECK_ERROR2"},
      {whyNoFight(open, entire(9), noon, 5, none), "E_ENTIRE_COMPETE_DECK_ERROR5"},
      {whyNoFight(open, entire(10), noon, 5, man), "E_ENTIRE_COMPETE_DECK_ERROR"},
      {whyNoFight(open, entire(0), noon, 5, man), "E_ENTIRE_COMPETE_NOT_ENOUGH"},
      {whyNoFight(event(130, 10), entire(0), at(0, 9), 4, man), nullptr},
  };
  for (const auto& [refusal, expected] : cases) EXPECT_STREQ(refusal, expected);
}

}  // namespace
}  // namespace kelvara
