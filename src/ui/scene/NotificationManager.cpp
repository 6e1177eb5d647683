#include "ui/scene/NotificationManager.h"

#include "base/Clock.h"
#include "base/Host.h"
#include "config/ConfigManager.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "ui/kit/Texts.h"

namespace kelvara::NotificationManager {

namespace {

struct Reminder {
  int32_t id;
  const char* key;
};
constexpr Reminder kApFull{1, "NOTIFY_AP"}, kActivity{2, "NOTIFY_ACTIVITY"};

constexpr int64_t kNever = 0;
constexpr int64_t kTrialDelay = 30;  // seconds

/// `time` is in seconds since the epoch.
void tellHost(const Reminder& reminder, int64_t time) {
  const std::string text = str(reminder.key);
  Host::instance().setNotification(reminder.id, time != kNever, text, text, time * 1000);
}

/// The host goes by the device's clock, which may differ from the server's.
void plan(const Reminder& reminder, int64_t serverTime) {
  const int64_t wait = serverTime - ServerClock::instance().seconds();
  tellHost(reminder, wait > 0 ? Clock::instance().seconds() + wait : kNever);
}

}  // namespace

void notifyApFull(int32_t ap) {
  const int32_t missing = vipOf(player()).apMax - ap;
  plan(kApFull, missing > 0 ? player().apTime.getTime_t() + missing * kSecondsPerAP : kNever);
}

void notify() { tellHost(kApFull, Clock::instance().seconds() + kTrialDelay); }

void cancelNotifyApFull() { tellHost(kApFull, kNever); }

void notifyActivity(int32_t seconds) {
  plan(kActivity, ServerClock::instance().seconds() + seconds);
}

void notifyActivities(std::span<const int32_t> seconds) {
  int32_t shortest = 0;
  for (const int32_t wait : seconds)
    if (wait > 0 && (shortest == 0 || wait < shortest)) shortest = wait;
  notifyActivity(shortest);
}

}  // namespace kelvara::NotificationManager
