#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Host.h"

/// What screens ask of the host, and the calls to it that have rules. All others go to `Host` as
/// they are.
namespace kelvara::AppUtils {

inline void openURL(std::string_view url) { Host::instance().openUrl(url); }
/// Opens the page that "config/ClientConfig.json" names under `key`, such as "storePage".
void openPage(const std::string& key);
/// Opens the page for reviews, where the channel has one, and notes that the player was there.
void commentApp();
inline void copyTextToClipboard(std::string_view text) {
  Host::instance().copyTextToClipboard(text);
}

/// Starts the crash reports and the kits of the channel.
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
/// The identifier for advertisers, which no host tells.
inline std::string getIDFA() { return {}; }

}  // namespace kelvara::AppUtils
