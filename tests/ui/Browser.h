#pragma once

#include <string>
#include <string_view>

#include "base/Host.h"

namespace kelvara {

/// Records the addresses that would be opened.
struct Browser : Host {
  void openUrl(std::string_view address) override { opened += address; }
  std::string opened;
};

}  // namespace kelvara
