#pragma once

#include <cstdint>

namespace kelvara {

/// The contribution that the player can spend in the guild shop. `grant` and `pay` update it.
struct GuildPurse {
  static constexpr const char* kName = "guild purse";
  int32_t contribution = 0;
};

}  // namespace kelvara
