#include "ui/scene/WebRequireLayer.h"

#include <algorithm>

#include "net/messages/AccountMessages.h"
#include "ui/kit/Furniture.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

constexpr float kDelay = 0.3f, kFade = 0.15f;  // seconds
constexpr float kTurn = -500;                  // degrees a second

constexpr float kLoadingShown = 0.1f, kLoadingLeast = 0.6f;  // seconds after a login request

void takeTouches(Layer* layer) {
  layer->setTouchPriority(touch::kWait);
  layer->setTouchEnabled(true);
}

Sprite* addCentred(Node* parent, std::string_view file) {
  Sprite* picture = sprite(file);
  picture->setPosition(kCentre);
  parent->addChild(picture);
  return picture;
}

}  // namespace

WebRequireLayer::WebRequireLayer() { takeTouches(this); }

bool WebRequireLayer::init() {
  veil_ = addCentred(this, kMaskFile);
  spinner_ = addCentred(veil_, "UI/Common/Loading.png");
  return true;
}

void WebRequireLayer::onEnter() {
  Layer::onEnter();
  elapsed_ = 0;
  exec(0);
  schedule(&WebRequireLayer::exec);
}

void WebRequireLayer::onExit() {
  unschedule(&WebRequireLayer::exec);
  Layer::onExit();
}

void WebRequireLayer::exec(float dt) {
  elapsed_ += dt;
  const float shown = std::clamp((elapsed_ - kDelay) / kFade, 0.0f, 1.0f);
  for (Sprite* picture : {veil_, spinner_}) {
    picture->setOpacity(static_cast<uint8_t>(shown * 255));
  }
  spinner_->setRotation(elapsed_ * kTurn);
}

LoginWebRequireLayer::LoginWebRequireLayer() { takeTouches(this); }

bool LoginWebRequireLayer::init() {
  veil_ = addCentred(this, kMaskFile);
  return true;
}

void LoginWebRequireLayer::onEnter() {
  Layer::onEnter();
  animation_ = createArmature("loading", "eftBtlOp/btlOp");
  animation_->setPosition(kCentre);
  animation_->play("btlOp", -1, -1, 0);
  veil_->addChild(animation_);
}

void LoginWebRequireLayer::onExit() {
  animation_->removeFromParent();
  animation_ = nullptr;
  Layer::onExit();
}

void WebRequireSign::start(int32_t typeId) {
  if (typeId == MessageLogin::typeId) {
    loadingTime_ = 0;
    scene_.schedule("loading", [this](float dt) {
      loadingTime_ += dt;
      if (loadingTime_ >= kLoadingShown && !loading_->parent()) scene_.addChild(loading_, z_);
    });
  } else if (waits_++ == 0) {
    scene_.addChild(wait_, z_);
  }
}

void WebRequireSign::end(int32_t typeId, const std::function<void()>& then) {
  if (typeId == MessageLogin::typeId) return endLoading(then);
  // The request may have been sent during the previous scene.
  waits_ = std::max(waits_ - 1, 0);
  if (waits_ == 0) wait_->removeFromParent(false);
  then();
}

void WebRequireSign::endLoading(const std::function<void()>& then) {
  scene_.unschedule("loading");
  // Once the loading layer is seen it stays for a moment, so that it does not flash.
  const float rest = loading_->parent() ? kLoadingLeast - loadingTime_ : 0;
  const auto end = [this, then](float) {
    loading_->removeFromParent(false);
    then();
  };
  if (rest > 0)
    scene_.scheduleOnce("endLoading", end, rest);
  else
    end(0);
}

}  // namespace kelvara
