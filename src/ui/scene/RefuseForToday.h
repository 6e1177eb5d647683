#pragma once

#include <functional>
#include <string>

namespace kelvara {

/// Tells the player why something can't be done today. That may be yesterday's reason: if a new day
/// has begun since the login, `renew` fetches what is possible now.
void refuseForToday(const std::string& reason, const std::function<void()>& renew);

}  // namespace kelvara
