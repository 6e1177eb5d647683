#pragma once

#include <cstdint>
#include <string>

// What the host calls, on the thread that runs the frames. A call that comes when the game can't
// take it is logged and dropped: a login counts on the login screen, a payment once the player is
// in the game. The main screen asks for all payments that were missed.

namespace kelvara {

/// To be called before the first scene: the region depends on the channel.
void nativeSetLoginType(const std::string& channel);
void nativeRequestPermissionCallBack();
void nativeLoginCallBack(const std::string& uid, const std::string& token);
void nativeLogoutCallBack();
/// The player wishes to leave. His changes are saved first, and an open question may keep him once.
void nativeEndGame();
void nativeVerifyPurchase(const std::string& productId, const std::string& orderId,
                          const std::string& purchaseToken);
void nativeCheckPurchase();
/// The `code` of a share that succeeded.
constexpr int32_t kShared = 100;
void nativeShareResult(const std::string& text, int32_t code);

}  // namespace kelvara
