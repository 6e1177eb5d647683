#include "base/DateTime.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <ctime>
#include <iterator>
#include <limits>

#include "base/Clock.h"

namespace kelvara {

namespace {

constexpr int32_t kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
constexpr int32_t kDayShift = 8 * kHour;              // midnight of UTC+8
constexpr int32_t kWeekShift = 3 * kDay + kDayShift;  // the epoch was a Thursday
/// The latest time that the device can count, in 2038 on 32-bit ones. Later times become this one.
constexpr int64_t kLastSecond = std::numeric_limits<std::time_t>::max();

/// Takes a number off the front of `text`: blanks, a sign and digits. False, with `value` as it
/// was, when there is none or it is out of range.
bool takeNumber(std::string_view& text, int16_t& value) {
  const auto start = text.find_first_not_of(" \t\n\v\f\r");
  if (start == text.npos) return false;
  const char* first = text.data() + start;
  const char* last = text.data() + text.size();
  if (*first == '+' && first + 1 != last && first[1] != '-') ++first;
  const auto [rest, error] = std::from_chars(first, last, value);
  if (error != std::errc()) return false;
  text.remove_prefix(rest - text.data());
  return true;
}

int32_t secondsTo(int32_t weekHour, const DateTime& time) {
  const int32_t now = time.getWeekHour();
  const int32_t seconds = (weekHour - now) * kHour - 60 * time.minute - time.second;
  return weekHour <= now ? seconds + kWeek : seconds;
}

void answer(const WeekHour& window, int32_t* start, int32_t* end) {
  if (start) *start = window.start;
  if (end) *end = window.end;
}

constexpr WeekHour kNoWindow{-1, -1};

template <class Seconds>
int32_t nearest(const std::vector<WeekHour>& windows, int32_t* start, int32_t* end,
                Seconds seconds) {
  int32_t best = kWeek;
  answer(kNoWindow, start, end);
  for (const WeekHour& window : windows) {
    if (seconds(window) >= best) continue;
    best = seconds(window);
    answer(window, start, end);
  }
  return best;
}

}  // namespace

DateTime::DateTime(int16_t year, int16_t month, int16_t day, int16_t hour, int16_t minute,
                   int16_t second)
    : year(year), month(month), day(day), hour(hour), minute(minute), second(second) {
  normalise();
}

DateTime DateTime::now() { return DateTime(ServerClock::instance().seconds()); }

void DateTime::set(int64_t seconds) {
  const std::time_t time = std::clamp<int64_t>(seconds, 0, kLastSecond);
  std::tm local{};
  if (!localtime_r(&time, &local)) return set(0);  // the year is out of range
  year = local.tm_year + 1900;
  month = local.tm_mon + 1;
  day = local.tm_mday;
  hour = local.tm_hour;
  minute = local.tm_min;
  second = local.tm_sec;
  dayOfWeek = (local.tm_wday + 6) % 7;
  dayOfYear = local.tm_yday;
}

void DateTime::setTime_Str(std::string_view text) {
  if (text.empty()) return;
  for (int16_t* field : {&year, &month, &day, &hour, &minute, &second}) {
    if (!takeNumber(text, *field) || text.empty()) break;
    text.remove_prefix(1);  // any separator
  }
  normalise();
}

int64_t DateTime::getTime_t() const {
  std::tm local{};
  local.tm_year = year - 1900;
  local.tm_mon = month - 1;
  local.tm_mday = day;
  local.tm_hour = hour;
  local.tm_min = minute;
  local.tm_sec = second;
  local.tm_isdst = -1;  // `mktime` finds out
  local.tm_wday = -1;   // stays so when `mktime` fails
  const std::time_t time = std::mktime(&local);
  return local.tm_wday < 0 && year > 1970 ? kLastSecond : time;
}

DateTime DateTime::date() const {
  return DateTime((getTime_t() + kDayShift) / kDay * kDay - kDayShift);
}

bool DateTime::isIn(const DateTime& from, const DateTime& to) const {
  const int64_t time = getTime_t();
  return from.getTime_t() <= time && time <= to.getTime_t();
}

int32_t DateTime::getDayIndex() const { return (getTime_t() + kDayShift) / kDay; }
int32_t DateTime::getWeekIndex() const { return (getTime_t() + kWeekShift) / kWeek; }

std::string DateTime::toString() const {
  return fmt::format("{:04}-{:02}-{:02} {}", year, month, day, toLongTimeString());
}

std::string DateTime::toLongTimeString() const {
  return fmt::format("{:02}:{:02}:{:02}", hour, minute, second);
}

std::string DateTime::toISO8601String() const {
  return fmt::format("{}-{:02}-{:02}T{}", year, month, day, toLongTimeString());
}

int64_t DateTime::timeSpan(const DateTime& a, const DateTime& b) {
  return a.getTime_t() - b.getTime_t();
}

bool DateTime::isSameDay(const DateTime& a, const DateTime& b) {
  return a.year == b.year && a.month == b.month && a.day == b.day;
}

bool WeekHour::isIn(int32_t weekHour) const {
  return start <= end ? start <= weekHour && weekHour < end : start <= weekHour || weekHour < end;
}

int32_t WeekHour::secondToStart(const DateTime& time) const { return secondsTo(start, time); }
int32_t WeekHour::secondToEnd(const DateTime& time) const { return secondsTo(end, time); }

bool WeekHourList::isIn(int32_t weekHour, int32_t* start, int32_t* end) const {
  const auto found = std::find_if(windows_.begin(), windows_.end(),
                                  [&](const WeekHour& window) { return window.isIn(weekHour); });
  answer(found == windows_.end() ? kNoWindow : *found, start, end);
  return found != windows_.end();
}

WeekHourList WeekHourList::openAt(int32_t weekHour) const {
  WeekHourList open;
  std::ranges::copy_if(windows_, std::back_inserter(open.windows_),
                       [&](const WeekHour& window) { return window.isIn(weekHour); });
  return open;
}

int32_t WeekHourList::secondToStart(const DateTime& time, int32_t* start, int32_t* end) const {
  return nearest(windows_, start, end,
                 [&](const WeekHour& window) { return window.secondToStart(time); });
}

int32_t WeekHourList::secondToEnd(const DateTime& time, int32_t* start, int32_t* end) const {
  return nearest(windows_, start, end,
                 [&](const WeekHour& window) { return window.secondToEnd(time); });
}

}  // namespace kelvara
