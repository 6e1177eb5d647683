#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Host.h"

/// What screens ask of the host, and the calls to it that need logic of their own. All other calls
/// go straight to `Host`.
namespace kelvara::AppUtils {

inline void openURL(std::string_view url) { Host::instance().openUrl(url); }
/// Opens the page that "config/ClientConfig.json" names under `key`, such as "storePage".
void openPage(const std::string& key);
/// Opens the channel's review page, if it has one, and stores that the player has seen it.
void commentApp();
inline void copyTextToClipboard(std::string_view text) {
  Host::instance().copyTextToClipboard(text);
}

/// Starts crash reporting and the channel's SDKs.
void initSDK();
/// Posts "CommentApp" when the player comes back from a review, and always
/// `Notifications::kCameBack` and "RefreshOpponents".
void postEnterForegroundNotification();
void onShareResult(std::string_view text, int32_t code);

// --- Analytics

inline void trackEvent(std::string_view name, int32_t a, int32_t b, int32_t c, int32_t d) {
  Host::instance().trackEvent(name, a, b, c, d);
}
void logLogin();
void logCompletedRegistrationEvent(std::string_view method);
void logPurchase(std::string_view productId, int32_t amount);

// --- Identifiers

/// A new random identifier: 32 hexadecimal digits.
std::string getUUID();
/// The advertising identifier, which no host provides.
inline std::string getIDFA() { return {}; }

}  // namespace kelvara::AppUtils
