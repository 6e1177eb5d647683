#pragma once

#include <functional>
#include <string>

namespace kelvara {

/// Tells why the player can't do what he wanted today. That may be yesterday's reason: once the day
/// of his login is over, `renew` fetches what he can do now.
void refuseForToday(const std::string& reason, const std::function<void()>& renew);

}  // namespace kelvara
