#include "app/StartBGLayer.h"

#include "engine/Particles.h"
#include "net/ClientManager.h"
#include "ui/kit/Motions.h"

namespace kelvara {

namespace {

enum Id { Background, Hero, FarSparks, NearSparks, HealthLine };

// clang-format off
constexpr auto kBackground = picture("UI/StartMenu/start_bg.png", kCentre).id(Background).holding(
    picture(Hero, {320, 680}),
    group(FarSparks, kCentre).z(1),
    group(NearSparks, kCentre).z(3),
    picture("UI/StartMenu/logo.png", {320, 420}).scale(0.8f).z(4),
    picture("UI/StartMenu/jiankang2.png", {320, 25}).id(HealthLine).z(4));
// clang-format on

Particles* sparks(const std::string& name) {
  Particles* particles = Particles::create(name + ".plist");
  particles->setPicture(name + ".png");
  particles->setBlend(Blend::Additive);
  return particles;
}

}  // namespace

bool StartBGLayer::init() {
  const int32_t region = ClientManager::instance().region();
  elements_.build(this, kBackground);
  elements_.setPicture(
      Hero, region == Region::AndroidCh ? "UI/StartMenu/hero2.png" : "UI/StartMenu/hero1.png");
  elements_.put(FarSparks, sparks("Effect/plist/ptc02"));
  elements_.put(NearSparks, sparks("Effect/plist/ptc01"));
  elements_.setVisible(HealthLine, region != Region::Overseas);
  return true;
}

void StartBGLayer::onEnter() {
  FrameLayer::onEnter();
  isStarted_ = false;
}

void StartBGLayer::onExit() {
  endAnimation();
  FrameLayer::onExit();
}

void StartBGLayer::startAnimation() {
  isStarted_ = true;
  elements_.setVisible(Background, true);
  elements_[Hero]->runAction(bob({0, 20}, 0.8f));
}

void StartBGLayer::endAnimation() {
  elements_.setVisible(Background, false);
  elements_[Hero]->stopAllActions();
}

}  // namespace kelvara
