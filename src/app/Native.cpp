#include "app/Native.h"

#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "app/LoginLayer.h"
#include "app/Purchasing.h"
#include "app/StartScene.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

bool isInTime(const char* call) {
  const bool hasScene = LoginScene::getLoginScene();
  if (!hasScene) log("{} comes before the game scene and is dropped", call);
  return hasScene;
}

}  // namespace

void nativeSetLoginType(const std::string& channel) { AccessPlatform::setLoginType(channel); }

void nativeRequestPermissionCallBack() { Notifications::instance().post(kPermissionAnswered); }

void nativeLoginCallBack(const std::string& uid, const std::string& token) {
  if (!isInTime(__func__)) return;
  // The patch screen has the lowest id, and there is none before it.
  if (LoginScene::getLoginScene()->getCurrenLayerID() < LayerId::Login)
    return log("{} comes before the patches and is dropped", __func__);
  UICommon::getLayer<LoginLayer>(LayerId::Login)->opsLogin(uid, token);
}

void nativeLogoutCallBack() {
  if (isInTime(__func__)) UICommon::reStart();
}

void nativeEndGame() { UICommon::endGame(); }

void nativeVerifyPurchase(const std::string& productId, const std::string& orderId,
                          const std::string& purchaseToken) {
  if (isInTime(__func__)) Purchasing::verifyPurchase(productId, orderId, purchaseToken);
}

void nativeCheckPurchase() {
  if (isInTime(__func__)) Purchasing::checkPurchase();
}

void nativeShareResult(const std::string& text, int32_t code) {
  if (isInTime(__func__)) AppUtils::onShareResult(text, code);
}

}  // namespace kelvara
