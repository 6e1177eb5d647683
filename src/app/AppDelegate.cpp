#include "app/AppDelegate.h"

#include "app/AppUtils.h"
#include "app/Native.h"
#include "app/Purchasing.h"
#include "app/StartScene.h"
#include "base/Notifications.h"
#include "net/WebClient.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/kit/SoundManager.h"
#include "ui/scene/UICommon.h"
#include "ui/scene/UIUtil.h"

namespace kelvara {

namespace {

void onVerifyPurchase(Notifications::Details receipt) {
  nativeVerifyPurchase(receipt["productId"], receipt["transactionId"], receipt["result"]);
}

/// Wallpapers fill the bars on a screen whose proportions differ from those of the design area.
void hangWallpapers() {
  const bool vertical = UIUtil::_bWallVertical;
  for (const int side : {1, 2})
    Director::instance().setWallpaper(side,
                                      sprite(vertical ? "UI/Common/w1.png" : "UI/Common/w2.png"),
                                      vertical, UIUtil::_sceneScale);
}

}  // namespace

AppDelegate::AppDelegate() {
  Director::instance().setApplication(this);
  Notifications& notifications = Notifications::instance();
  notifications.listen(this, "CheckPurchase", [](auto&) { Purchasing::readyToCheckPurchase(); });
  notifications.listen(this, "VerifyPurchase", onVerifyPurchase);
  UICommon::setStartScene([]() -> Scene* {
    Scene* scene = StartScene::createScene();
    if (!scene) UICommon::endGame();
    return scene;
  });
}

AppDelegate::~AppDelegate() {
  AppDelegate::onEnd();  // a host may stop the game in the middle
  UICommon::setStartScene({});
  Notifications::instance().forget(this);
  Director::instance().setApplication(nullptr);
}

bool AppDelegate::launch() {
  UIUtil::_init = false;  // the last run may have had another screen size
  Scene* scene = StartScene::createScene();
  if (!scene) return false;
  Director::instance().runScene(scene);
  hangWallpapers();
  return true;
}

void AppDelegate::onEnterBackground() { SoundManager::instance().pauseBGM(); }

void AppDelegate::onEnterForeground() {
  SoundManager::instance().resumeBGM();
  WebClient::instance().setCameBack();
  AppUtils::postEnterForegroundNotification();
}

void AppDelegate::onResize() {
  Scene* scene = Director::instance().latestScene();
  if (!scene) return;  // before the launch
  UIUtil::_init = false;
  UIUtil::lazyInit();
  scene->setScale(UIUtil::_sceneScale);
  hangWallpapers();
}

void AppDelegate::onEnd() {
  WebClient::instance().reset();
  SoundManager::instance().stopBGM();
  Armature::purge();
  SkeletonDataCache::purgeSharedSkeletonDataCache();
}

}  // namespace kelvara
