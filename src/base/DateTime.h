#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace kelvara {

/// A moment, in calendar fields of the device's time zone.
struct DateTime {
  int16_t year = 0, month = 0, day = 0;
  int16_t hour = 0, minute = 0, second = 0;
  int16_t dayOfWeek = 0;  // from 0, Monday
  int16_t dayOfYear = 0;  // from 0, 1 January

  /// All zero, which is no date.
  DateTime() = default;
  /// Values out of range roll over: month 13 is January of the next year.
  DateTime(int16_t year, int16_t month, int16_t day, int16_t hour, int16_t minute, int16_t second);
  /// From seconds since the epoch; the epoch itself for anything before it.
  explicit DateTime(int64_t seconds) { set(seconds); }
  /// The server's time.
  static DateTime now();

  void set(int64_t seconds);
  /// Reads what `toString` writes, or only its date. Fields that the text lacks keep their values.
  void setTime_Str(std::string_view text);

  /// Seconds since the epoch.
  int64_t getTime_t() const;
  /// The start of this day, where days begin at midnight of UTC+8 on every device.
  DateTime date() const;
  DateTime addDays(int32_t days) const { return addSeconds(int64_t{days} * 86400); }
  DateTime addHours(int32_t hours) const { return addSeconds(int64_t{hours} * 3600); }
  DateTime addMinutes(int32_t minutes) const { return addSeconds(int64_t{minutes} * 60); }
  DateTime addSeconds(int64_t seconds) const { return DateTime(getTime_t() + seconds); }

  /// Both ends included.
  bool isIn(const DateTime& from, const DateTime& to) const;
  int32_t getDayOfWeek() const { return dayOfWeek; }
  /// Hours since Monday 00:00, from 0 to 167.
  int32_t getWeekHour() const { return hour + 24 * dayOfWeek; }
  /// Days and weeks since the epoch. They begin at midnight of UTC+8, weeks on Monday.
  int32_t getDayIndex() const;
  int32_t getWeekIndex() const;

  std::string toString() const;          // 2024-05-06 07:08:09
  std::string toLongTimeString() const;  // 07:08:09
  std::string toISO8601String() const;   // 2024-05-06T07:08:09

  /// Seconds from `b` to `a`.
  static int64_t timeSpan(const DateTime& a, const DateTime& b);
  /// Compares days of the device's time zone, not those of `date`.
  static bool isSameDay(const DateTime& a, const DateTime& b);

  static bool fields(auto& self, auto& io) {
    return io(self.year, self.month, self.day, self.hour, self.minute, self.second, self.dayOfWeek,
              self.dayOfYear);
  }
  static bool json(auto& self, auto& io) {
    return io("year", self.year, "month", self.month, "day", self.day, "hour", self.hour, "minute",
              self.minute, "second", self.second);
  }
  bool operator==(const DateTime&) const = default;

 private:
  void normalise() { set(getTime_t()); }
};

struct TimeSpan {
  int64_t seconds = 0;

  explicit TimeSpan(int64_t seconds) : seconds(seconds) {}
  TimeSpan(int32_t days, int32_t hours, int32_t minutes, int32_t seconds)
      : seconds(((int64_t{days} * 24 + hours) * 60 + minutes) * 60 + seconds) {}

  int64_t totalDays() const { return seconds / 86400; }
  int64_t totalHours() const { return seconds / 3600; }
  int64_t totalMinutes() const { return seconds / 60; }
  int64_t totalSeconds() const { return seconds; }
  bool operator==(const TimeSpan&) const = default;
};

/// A window that recurs every week, in hours since Monday 00:00. `end` is excluded; when it is less
/// than `start`, the window extends past the end of the week.
struct WeekHour {
  int32_t start = 0, end = 0;

  bool isIn(int32_t weekHour) const;
  /// Seconds until the hour `start` or `end` next begins: a week when it begins right now.
  int32_t secondToStart(const DateTime& time) const;
  int32_t secondToEnd(const DateTime& time) const;
  bool operator==(const WeekHour&) const = default;
};

/// Weekly windows, which may overlap. The functions that look for one also store its hours in
/// `start` and `end`, or -1 when there is none.
class WeekHourList {
 public:
  void addWeekTime(const WeekHour& window) { windows_.push_back(window); }

  bool isEmpty() const { return windows_.empty(); }
  /// Finds the first window that holds the hour.
  bool isIn(int32_t weekHour, int32_t* start = nullptr, int32_t* end = nullptr) const;
  /// All windows that hold the hour.
  WeekHourList openAt(int32_t weekHour) const;
  /// Seconds until the next window starts or ends. When none does so within less than a week, the
  /// result is a week and no window.
  int32_t secondToStart(const DateTime& time, int32_t* start = nullptr,
                        int32_t* end = nullptr) const;
  int32_t secondToEnd(const DateTime& time, int32_t* start = nullptr, int32_t* end = nullptr) const;
  bool operator==(const WeekHourList&) const = default;

 private:
  std::vector<WeekHour> windows_;
};

}  // namespace kelvara
