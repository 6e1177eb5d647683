#pragma once

#include <cstdint>
#include <span>

/// The reminders that the device shows while the game is closed. Each call reschedules one, or
/// cancels it if its time has passed.
namespace kelvara::NotificationManager {

/// Reminds the player when their energy, now `ap`, will be full.
void notifyApFull(int32_t ap);
/// The same reminder in half a minute by the device's clock, to try it out.
void notify();
void cancelNotifyApFull();
/// Reminds the player of a reward that can be collected in `seconds`; 0 cancels the reminder.
void notifyActivity(int32_t seconds);
/// The same for the first of several rewards. Those with 0 seconds or less are ignored.
void notifyActivities(std::span<const int32_t> seconds);

}  // namespace kelvara::NotificationManager
