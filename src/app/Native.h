#pragma once

#include <cstdint>
#include <string>

// Called by the host, on the thread that runs the frames. A call that comes at the wrong time is
// logged and dropped: logins are only accepted on the login screen, payments only once the player
// is in the game. The main screen fetches all payments that were missed.

namespace kelvara {

/// To be called before the first scene: the region depends on the channel.
void nativeSetLoginType(const std::string& channel);
void nativeRequestPermissionCallBack();
void nativeLoginCallBack(const std::string& uid, const std::string& token);
void nativeLogoutCallBack();
/// The player wants to quit. Changes are saved first, and an open question may prevent it once.
void nativeEndGame();
void nativeVerifyPurchase(const std::string& productId, const std::string& orderId,
                          const std::string& purchaseToken);
void nativeCheckPurchase();
/// The `code` of a share that succeeded.
constexpr int32_t kShared = 100;
void nativeShareResult(const std::string& text, int32_t code);

}  // namespace kelvara
