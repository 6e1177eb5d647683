#include "app/AppUtils.h"

#include "app/AccessPlatform.h"
#include "app/Native.h"
#include "base/Encoding.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "base/Settings.h"
#include "base/StringEx.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara::AppUtils {

namespace {

bool isInternational() { return AccessPlatform::loginType() == LoginType::International; }

}  // namespace

void openPage(const std::string& key) { openURL(ClientManager::instance().getAddress(key)); }

void commentApp() {
  if (AccessPlatform::loginType() == LoginType::Own) openPage("reviewPage");
  if (isInternational()) openPage("storeAppPage");
  Settings::instance().set(stored::kAppCommentState, 1);
  Settings::instance().flush();
}

void initSDK() {
  Host& host = Host::instance();
  host.initCrashReport(ClientManager::instance().getAddress("crashAppId"), false);
  host.setCrashChannel(std::to_string(AccessPlatform::loginType()));
  host.onPrivacyAgreed();
  host.initSDK();
}

void postEnterForegroundNotification() {
  if (ClientInfoManager::instance().notices.reviewPending)
    Notifications::instance().post("CommentApp");
  Notifications::instance().post(Notifications::kCameBack);
  Notifications::instance().post("RefreshOpponents");
}

void onShareResult(std::string_view text, int32_t code) {
  log("ShareResult : {} {}", text, code);
  UICommon::tell(str(code == kShared ? "SHARE_SUCCESS" : "SHARE_FAILED"));
  if (code == kShared) ClientInfoManager::instance().notices.shareTime = DateTime::now();
}

void logLogin() {
  if (isInternational()) Host::instance().logLogin();
}

void logCompletedRegistrationEvent(std::string_view method) {
  if (isInternational()) Host::instance().logCompletedRegistrationEvent(method);
}

void logPurchase(std::string_view productId, int32_t amount) {
  if (isInternational()) Host::instance().logPurchase(productId, amount);
}

std::string getUUID() {
  char text[37] = "";
  if (uuid4_init() == 0) uuid4_generate(text);
  return StringEx::replace_all(text, "-", "");
}

}  // namespace kelvara::AppUtils
