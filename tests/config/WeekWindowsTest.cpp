#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "config/WeekWindows.h"

namespace kelvara {
namespace {

TEST(WeekWindows, KeepTheirHoursWhenSummerTimeBegins) {
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  const DateTime night(2024, 3, 31, 1, 30, 0);  // a Sunday, half an hour before summer time
  EXPECT_EQ(turnInOneWeek({6 * 24 + 10, 6 * 24 + 12}, night),
            (WindowTurn{false, {2024, 3, 31, 10, 0, 0}, {2024, 3, 31, 12, 0, 0}}));
  setenv("TZ", "UTC0", 1);
  tzset();
}

}  // namespace
}  // namespace kelvara
