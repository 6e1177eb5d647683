#pragma once

#include <cstdint>

/// The reminders that the device shows while the game is closed. Each call plans one anew; one
/// whose time has passed is cancelled.
namespace kelvara::NotificationManager {

/// For the moment at which the player's energy, now `ap`, will be full.
void notifyApFull(int32_t ap);
/// The same reminder in half a minute by the device's clock, to try it out.
void notify();
void cancelNotifyApFull();
/// For a reward that can be collected in `seconds`; 0 cancels it.
void notifyActivity(int32_t seconds);

}  // namespace kelvara::NotificationManager
