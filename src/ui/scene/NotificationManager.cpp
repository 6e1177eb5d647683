#include "ui/scene/NotificationManager.h"

#include "base/Clock.h"
#include "base/Host.h"
#include "config/ConfigManager.h"
#include "model/ClientInfoManager.h"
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

/// `time` is in seconds since the epoch.
void plan(const Reminder& reminder, int64_t time) {
  const bool on = time > ServerClock::instance().seconds();
  const std::string text = str(reminder.key);
  Host::instance().setNotification(reminder.id, on, text, text, on ? time * 1000 : 0);
}

}  // namespace

void notifyApFull(int32_t ap) {
  const RoleBase& player = ClientInfoManager::instance().role.base;
  const int32_t missing = ConfigManager::instance().getVipConfig(player.vipLevel).apMax - ap;
  plan(kApFull, missing > 0 ? player.apTime.getTime_t() + missing * kSecondsPerAP : kNever);
}

void cancelNotifyApFull() { plan(kApFull, kNever); }

void notifyActivity(int32_t seconds) {
  plan(kActivity, ServerClock::instance().seconds() + seconds);
}

}  // namespace kelvara::NotificationManager
