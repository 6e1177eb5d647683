#include "app/Native.h"

#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "app/LoginLayer.h"
#include "app/Purchasing.h"
#include "app/StartScene.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "model/Player.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

/// What a call needs to be accepted: the store and the channel's SDK may call at any time.
enum class Need { Scene, LoginScreen, Player };

bool isMet(Need need, const LoginScene& scene) {
  const int screen = scene.getCurrenLayerID();
  if (need == Need::LoginScreen) return screen == LayerId::Login && !scene.isLeaving();
  if (need == Need::Player)
    return screen != LayerId::Update && screen != LayerId::Login && player().playerId > 0;
  return true;
}

bool isInTime(const char* call, Need need = Need::Scene) {
  const LoginScene* scene = LoginScene::getLoginScene();
  const bool isNow = scene && isMet(need, *scene);
  if (!isNow)
    log("{} comes {} and is dropped", call, scene ? "at the wrong time" : "before the game scene");
  return isNow;
}

}  // namespace

void nativeSetLoginType(const std::string& channel) { AccessPlatform::setLoginType(channel); }

void nativeRequestPermissionCallBack() { Notifications::instance().post(kPermissionAnswered); }

void nativeLoginCallBack(const std::string& uid, const std::string& token) {
  if (isInTime(__func__, Need::LoginScreen))
    UICommon::getLayer<LoginLayer>(LayerId::Login)->opsLogin(uid, token);
}

void nativeLogoutCallBack() {
  if (isInTime(__func__)) UICommon::reStart();
}

void nativeEndGame() { UICommon::leaveGame(); }

void nativeVerifyPurchase(const std::string& productId, const std::string& orderId,
                          const std::string& purchaseToken) {
  if (isInTime(__func__, Need::Player))
    Purchasing::verifyPurchase(productId, orderId, purchaseToken);
}

void nativeCheckPurchase() {
  if (isInTime(__func__, Need::Player)) Purchasing::checkPurchase();
}

void nativeShareResult(const std::string& text, int32_t code) {
  if (isInTime(__func__)) AppUtils::onShareResult(text, code);
}

}  // namespace kelvara
