#include "screens/main/MainScenery.h"

#include <span>
#include <string>

#include "base/Clock.h"
#include "base/DateTime.h"
#include "base/Random.h"
#include "engine/Particles.h"
#include "ui/kit/Looks.h"
#include "ui/kit/SkeletonAnimation.h"

namespace kelvara {

namespace {

struct Feature {
  enum Kind { Picture, Clouds, Loop, Bird, Sparks } kind;
  const char* name;  // of a skeleton, or of a file in the folder
  Point place;
  int z = 0;
  const char* texture = "";
  float scale = 1;
};
using enum Feature::Kind;

constexpr Feature kNight[] = {
    {Picture, "BG_night_sky.png", {320, 480}},
    {Clouds, "BG_night_cloud.png", {0, 750}},
    {Sparks, "smoke3.plist", {600, 480}, 0, "smoke3.png"},
    {Loop, "BG_night_river", {290, 440}},
    {Loop, "BG_night_leading", {290, 430}, 1},
    {Loop, "BG_night_reed", {320, 480}, 2},
    {Sparks, "firelight1.plist", {640, 480}, 1, "firelight1.png", 2},
    {Sparks, "firelight2.plist", {580, 480}, 0, "firelight2.png"},
};

constexpr Feature kDay[] = {
    {Picture, "BG_daylight_sky.png", {425, 480}},
    {Clouds, "BG_daylight_cloud.png", {0, 750}},
    {Picture, "BG_daylight_river.png", {425, 480}},
    {Loop, "BG_daylight_leading", {425, 400}, 1},
    {Loop, "BG_night_reed", {360, 400}, 2},
    {Bird, "BG_daylight_bird", {420, 480}, 3},
    {Sparks, "wavelight2.plist", {360, 590}, 0, "wavelight.png", 2},
    {Sparks, "wavelight1.plist", {320, 480}, 0, "wavelight.png"},
    {Sparks, "wavelight1.plist", {320, 300}, 0, "wavelight.png", 2},
};

constexpr int kFirstDayHour = 6, kLastDayHour = 17;
constexpr float kCloudStep = 0.2f;  // points a frame
constexpr const char* kAnimation = "animation";

std::string file(const char* name) { return std::string("Effect/main/") + name; }

Node* build(const Feature& feature) {
  if (feature.kind == Picture || feature.kind == Clouds) return sprite(file(feature.name));
  if (feature.kind == Sparks) {
    Particles* sparks = Particles::create(file(feature.name));
    sparks->setPicture(file(feature.texture));
    sparks->setBlend(Blend::Additive);
    return sparks;
  }
  Skeleton* skeleton = SkeletonAnimation::createAni(feature.name, 1);
  if (feature.kind == Loop) skeleton->setAnimation(0, kAnimation, true);
  return skeleton;
}

}  // namespace

bool MainScenery::checkTime() {
  const int hour = DateTime(Clock::instance().seconds()).hour;
  return hour < kFirstDayHour || hour > kLastDayHour;
}

bool MainScenery::init() {
  const auto add = [this](const Feature& feature) {
    Node* node = build(feature);
    node->setPosition(feature.place);
    node->setScale(feature.scale);
    addChild(node, feature.z);
    return node;
  };
  for (const Feature& feature : checkTime() ? std::span<const Feature>(kNight) : kDay) {
    Node* node = add(feature);
    if (feature.kind == Bird) bird_ = static_cast<Skeleton*>(node);
    if (feature.kind == Clouds) clouds_ = {node, add(feature)};
  }
  for (Node* cloud : clouds_) cloud->setAnchorPoint(0, 0.5f);
  clouds_[1]->setPositionX(clouds_[0]->contentSize().width);
  schedule(&MainScenery::moveCloud);
  if (bird_) schedule(&MainScenery::execEffect, 1);
  return true;
}

void MainScenery::moveCloud(float) {
  for (Node* cloud : clouds_) {
    const float x = cloud->position().x - kCloudStep, width = cloud->contentSize().width;
    cloud->setPositionX(x <= -width ? width : x);
  }
}

void MainScenery::execEffect(float) {
  if (--ticksToFlight_ > 0) return;
  bird_->setAnimation(0, kAnimation, false);
  ticksToFlight_ = util::random_int(5, 9);
}

}  // namespace kelvara
