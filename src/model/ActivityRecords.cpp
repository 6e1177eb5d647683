#include "model/ActivityRecords.h"

#include <algorithm>

#include "base/Lookup.h"

namespace kelvara {

namespace {

constexpr int64_t kDay = 86'400;

/// Whether the hour is in a window that may extend past midnight. If `from` equals `to`, the window
/// is the whole day.
bool isBetween(int32_t hour, int32_t from, int32_t to) {
  return from < to ? from <= hour && hour < to : hour >= from || hour < to;
}

/// The moment at which that hour of today begins. 24 is midnight at the end of the day.
int64_t today(const DateTime& now, int32_t hour) {
  DateTime time = now;
  time.hour = static_cast<int16_t>(hour);
  time.minute = time.second = 0;
  return time.getTime_t();
}

int32_t toSeconds(int64_t span) {
  return static_cast<int32_t>(std::clamp<int64_t>(span, INT32_MIN, INT32_MAX));
}

int32_t untilNextClaim(const std::vector<ActivityTime>& times, const DateTime& lastClaim,
                       const DateTime& now) {
  const int64_t last = lastClaim.getTime_t(), present = now.getTime_t();
  for (size_t i = 0; i < times.size(); ++i) {
    const ActivityTime& next = times[i];
    if (!next.isHourWindow()) {
      const int64_t start = next.start.getTime_t();
      if (last < start) return toSeconds(std::max<int64_t>(start - present, 0));
      continue;
    }
    // The windows are sorted by hour, so the latest to have begun is the one before `next`.
    const ActivityTime& window = times[i > 0 ? i - 1 : times.size() - 1];
    if (!isBetween(now.hour, window.startHour, next.startHour)) continue;
    const bool overMidnight = window.startHour >= next.startHour;
    const bool beganYesterday = overMidnight && now.hour < window.startHour;
    const int64_t shift = beganYesterday ? -kDay : 0;
    const int64_t start = today(now, window.startHour) + shift;
    const int64_t end = today(now, window.endHour) + shift;
    if (start <= present && present < end && last < start) return 0;
    const bool isTomorrow = overMidnight && !beganYesterday;
    return toSeconds(today(now, next.startHour) + (isTomorrow ? kDay : 0) - present);
  }
  return -1;
}

}  // namespace

int32_t ActivityInfo::isIn(const DateTime& now, int32_t fromHour, int32_t toHour) {
  if (!isBetween(now.hour, fromHour, toHour)) return -1;
  const bool closesTomorrow = fromHour >= toHour && now.hour >= fromHour;
  return toSeconds(today(now, toHour) + (closesTomorrow ? kDay : 0) - now.getTime_t());
}

int32_t ActivityInfo::canGet(const DateTime& lastClaim, const DateTime& now) const {
  if (type == kOncePerWindow)
    return lastClaim.year == 0 ? 0 : untilNextClaim(times, lastClaim, now);

  const int64_t present = now.getTime_t();
  for (const ActivityTime& time : times) {
    int64_t left = -1;
    if (time.isHourWindow()) {
      left = isIn(now, time.startHour, time.endHour);
    } else if (time.start.getTime_t() <= present && present < time.end.getTime_t()) {
      left = time.end.getTime_t() - present;
    }
    if (left >= 0) return toSeconds(left);
  }
  for (size_t i = 0; i < times.size(); ++i) {
    if (times[i].isHourWindow()) {
      // The gap between two windows, seen as a window, closes when the next one opens.
      const int32_t wait = isIn(now, times[i].endHour, times[(i + 1) % times.size()].startHour);
      if (wait >= 0) return -wait;
    } else if (const int64_t start = times[i].start.getTime_t(); present < start) {
      const bool isSoonAfterAnother = i > 0 && present - times[i - 1].end.getTime_t() < 2 * kDay;
      return isSoonAfterAnother ? kNever : toSeconds(present - start);
    }
  }
  return kNever;
}

DateTime ActivityInfo::getInitTime(const DateTime& now) const {
  return times.empty() || times.front().isHourWindow() ? now : DateTime();
}

bool PlayerActivityInfo::getTime(int32_t id, DateTime& time) const {
  const SGetInfo* claim = findBy(records, &SGetInfo::id, id);
  if (claim) time = claim->time;
  return claim;
}

void PlayerActivityInfo::setTime(int32_t id, const DateTime& time) {
  SGetInfo* claim = findBy(records, &SGetInfo::id, id);
  (claim ? *claim : records.emplace_back(SGetInfo{id, {}})).time = time;
}

}  // namespace kelvara
