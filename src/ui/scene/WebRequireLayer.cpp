#include "ui/scene/WebRequireLayer.h"

#include <algorithm>

#include "ui/kit/Furniture.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

constexpr float kDelay = 0.3f, kFade = 0.15f;  // seconds
constexpr float kTurn = -500;                  // degrees a second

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

}  // namespace kelvara
