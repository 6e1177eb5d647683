#pragma once

#include <cstdint>
#include <string_view>

#include "base/LoginType.h"

/// The distribution channel that this copy of the game came from.
namespace kelvara::AccessPlatform {

/// Sets the channel by the host's name for it, before the first scene. Unknown names are ignored.
void setLoginType(std::string_view channel);

/// See `LoginType`.
int32_t loginType();
/// Whether the channel's own SDK logs the player in.
bool bOpsLogin();
/// Whether the channel's store knows the products, their prices and the receipts for them.
bool hasStoreKit();

}  // namespace kelvara::AccessPlatform
