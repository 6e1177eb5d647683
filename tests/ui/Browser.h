#pragma once

#include <string>
#include <string_view>

#include "base/Host.h"

namespace kelvara {

/// Writes down the addresses that the player would be shown.
struct Browser : Host {
  void openUrl(std::string_view address) override { opened += address; }
  std::string opened;
};

}  // namespace kelvara
