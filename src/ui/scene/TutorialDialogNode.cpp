#include "ui/scene/TutorialDialogNode.h"

#include <fmt/format.h>

#include "engine/Animate.h"

namespace kelvara {

namespace {

enum Layers { Body, Face, Motion };
constexpr auto kFigure = table(picture(Body, {}), picture(Face, {}), group(Motion, {}));

constexpr Point kSpeakerLeft{170, 240}, kSpeakerRight{465, 240};
constexpr float kRest = 5, kFrameTime = 0.1f;  // seconds
constexpr int kMostFrames = 99, kMostFramesOnce = 10;

RetainRef<Animation> loadAnimation(const std::string& name, int mostFrames) {
  FrameCache& frames = FrameCache::instance();
  frames.addSheet(fmt::format("card/EnmotionAni/{}.plist", name),
                  fmt::format("card/EnmotionAni/{}.png", name));
  auto animation = makeRef<Animation>();
  animation->delay = kFrameTime;
  for (int number = 1; number <= mostFrames; ++number) {
    SpriteFrame* frame = frames.frame(fmt::format("{}_{:02}.png", name, number));
    if (!frame) break;
    animation->add(frame);
  }
  return animation;
}

}  // namespace

bool EnmotionCardSprite::init(int32_t cardId) {
  cardId_ = cardId;
  elements_.build(this, kFigure);
  return cardId > 0 &&
         elements_.get<Sprite>(Body)->setPicture(fmt::format("card/Standard/{}.png", cardId));
}

void EnmotionCardSprite::setEnmotion(int32_t expression) {
  elements_.setPicture(Face, fmt::format("card/Enmotion/{}_{}.png", cardId_, expression));
}

void EnmotionCardSprite::setEnmotionAnimation(int32_t animation) {
  animation_ = animation;
  repeats_ = true;
  unscheduleAll();
  endAnimation(0);
}

void EnmotionCardSprite::playOnce(int32_t animation) {
  animation_ = animation;
  repeats_ = false;
  unscheduleAll();
  startAnimation(0);
}

void EnmotionCardSprite::startAnimation(float) {
  const auto animation = loadAnimation(fmt::format("{}_{}", cardId_, animation_),
                                       repeats_ ? kMostFrames : kMostFramesOnce);
  if (Animate* play = Animate::create(animation)) {
    Sprite* motion = Sprite::create();
    motion->runAction(play);
    elements_.put(Motion, motion);
  }
  scheduleOnce(&EnmotionCardSprite::endAnimation, animation->seconds());
}

void EnmotionCardSprite::endAnimation(float) {
  elements_.put(Motion, nullptr);
  if (repeats_) scheduleOnce(&EnmotionCardSprite::startAnimation, kRest);
}

void TutorialDialogNode::setSentence(const TutorialInfo& step) {
  say(step.text, step.dubbing, step.flip != 0);
  EnmotionCardSprite* speaker = EnmotionCardSprite::create(step.icon);
  if (!speaker) return;
  speaker->setPosition(step.flip != 0 ? kSpeakerLeft : kSpeakerRight);
  if (step.enmotion > 0) speaker->setEnmotion(step.enmotion);
  if (step.enmotionAni > 0) speaker->setEnmotionAnimation(step.enmotionAni);
  elements_.put(Speaker, speaker);
}

}  // namespace kelvara
