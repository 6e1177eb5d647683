#include "app/StartScene.h"

#include "app/AppUtils.h"
#include "app/Forms.h"
#include "app/Paragraphs.h"
#include "app/Purchasing.h"
#include "base/Notifications.h"
#include "base/Settings.h"
#include "config/ConfigManager.h"
#include "config/RandomName.h"
#include "config/TextStrings.h"
#include "engine/Action.h"
#include "engine/Director.h"
#include "net/ClientManager.h"
#include "ui/kit/GameSpeed.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"
#include "ui/scene/UIUtil.h"

namespace kelvara {

namespace {

enum Id { Board, Heading, Policy, Agree, Disagree };

constexpr auto kAgreement =
    table(picture(kMaskFile, kCentre),
          noticeBoard(Board, Policy, text(Heading, 48, {}).shadow(kShadow, 2),
                      button(Agree, "COMMON_AGREE", {407, 50}),
                      button(Disagree, "COMMON_DISAGREE", {207, 50})));

void onEnterLoginScene() { Director::instance().runScene(LoginScene::createScene()); }

}  // namespace

StartScene* StartScene::createScene() {
  UIUtil::lazyInit();
  auto* scene = make<StartScene>();
  if (scene) scene->setScale(UIUtil::_sceneScale);
  return scene;
}

StartScene::~StartScene() { Notifications::instance().forget(this); }

bool StartScene::init() { return ClientManager::instance().init(); }

void StartScene::onEnter() {
  Scene::onEnter();
  if (Settings::instance().get(stored::kRequestPermission))
    startLogo();
  else
    addChild(make<UIPrivacyPolicy>([this] { requestPermission(); }));
  GameSpeed::apply();
}

void StartScene::requestPermission() {
  Notifications::instance().listen(this, kPermissionAnswered,
                                   [this](auto&) { onRequestPermissionCallBack(); });
  Host::instance().requestPermission();
}

void StartScene::onRequestPermissionCallBack() {
  Notifications::instance().forget(this);  // a host may answer twice
  Settings::instance().set(stored::kRequestPermission, true);
  Settings::instance().flush();
  startLogo();
}

void StartScene::startLogo() {
  AppUtils::initSDK();
  ConfigManager::instance().loadConfig("");
  RandomName::instance() = RandomName();  // a patch may have brought other names
  Purchasing::retrieveProducts();
  if (ClientManager::instance().region() == Region::Overseas) return onEnterLoginScene();

  Sprite* notice = sprite("UI/StartMenu/jiankang.png");
  notice->setPosition(kCentre);
  notice->setOpacity(0);
  addChild(notice);
  notice->runAction(Sequence::create(FadeIn::create(0.3f), Delay::create(1.3f),
                                     FadeOut::create(0.6f), Call::create(onEnterLoginScene)));
}

bool UIPrivacyPolicy::init(std::function<void()> agreed) {
  elements_.setBand(touch::kDetail);
  elements_.build(this, kAgreement);
  elements_.setText(Heading, TextStrings::getTitle("tlt_agreement"));
  elements_.onClick(Agree, [this, agreed = std::move(agreed)] {
    Host::instance().onPrivacyAgreed();
    agreed();
    removeFromParent();
  });
  elements_.onClick(Disagree, UICommon::endGame);
  showContent();
  return true;
}

void UIPrivacyPolicy::showContent() {
  const auto file = util::load_xml("config/PrivatePolicy.xml");
  const XmlElement policy = XmlElement(*file).child("Policy");
  Paragraphs text(elements_.list(Policy));
  text.heading(policy.text("title"), 40);
  text.finish(text.contents(policy, 530, 55));
}

}  // namespace kelvara
