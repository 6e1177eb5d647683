#include "ui/scene/TutorialLayer.h"

#include <algorithm>
#include <utility>

#include "engine/Director.h"
#include "model/Player.h"
#include "net/WebClient.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Motions.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Dim, Mask, Finger, Extra };
constexpr auto kOverlay = table(picture(kMaskFile, kCentre).id(Dim),
                                group(Mask, kCentre).scale(TutorialInfo::kMaskCell).hidden(),
                                picture("UI/Common/finger.png", {}).z(2).hidden().id(Finger),
                                picture(Extra, kCentre).z(50));
constexpr int kFrameZ = 99, kBoxZ = 100;
constexpr int kMostPresses = 3;  // for one target

float seconds(int32_t milliseconds) { return static_cast<float>(milliseconds) / 1000; }

}  // namespace

bool TutorialLayer::init() {
  elements_.build(this, kOverlay);
  frame_ = NineSlice::create("UI/Common/img_bdr9.png", {0, 0, 41, 41}, {11, 11, 19, 19});
  frame_->setVisible(false);
  addChild(frame_, kFrameZ);
  box_ = TutorialDialogNode::create();
  box_->setPosition(kCentre);
  addChild(box_, kBoxZ);
  setTouchPriority(touch::kTutorial);
  setTouchEnabled(true);
  return true;
}

void TutorialLayer::Load(std::string_view path) {
  steps_ = loadTutorialSteps(path, player().tutorialProgress);
  events_.clear();
  index_ = -1;
}

void TutorialLayer::LoadBattleTutorial(std::string_view path) {
  steps_.clear();
  events_ = loadTutorialEvents(path, player().tutorialProgress);
  index_ = -1;
}

void TutorialLayer::refresh() {
  index_ = -1;
  if (events_.empty()) nextTutorialInfo();
}

bool TutorialLayer::checkBattleTutorial(int32_t event) {
  const auto waiting = std::ranges::find(events_, event, &TutorialBattleEvent::type);
  if (waiting == events_.end()) return false;
  steps_ = std::move(waiting->steps);
  events_.erase(waiting);
  setVisible(true);
  index_ = -1;
  nextTutorialInfo();
  return true;
}

const TutorialInfo* TutorialLayer::getCurrentTutorialInfo() const {
  return index_ >= 0 && index_ < std::ssize(steps_) ? &steps_[index_] : nullptr;
}

void TutorialLayer::nextTutorialInfo() {
  ++index_;
  presses_ = 0;
  unscheduleAll();
  frame_->stopAllActions();
  elements_[Finger]->stopAllActions();

  const TutorialInfo* step = getCurrentTutorialInfo();
  if (!step) return close();
  if (step->hasTarget()) markTarget(*step);
  if (step->type == TutorialInfo::TouchTarget) pointAtTarget(*step);
  if (step->pre > 0) {
    showParts(*step, false);
    scheduleOnce(&TutorialLayer::endPrepare, seconds(step->pre));
  } else {
    startTutorialInfoStep();
  }
  if (step->delay > 0) scheduleOnce(&TutorialLayer::execDelay, seconds(step->delay));
  // A picture stays for the next steps, but not for the next lesson.
  if (!step->pic.empty() || index_ == 0) elements_.setPicture(Extra, step->pic);
}

void TutorialLayer::close() {
  unscheduleAll();
  setVisible(false);
  box_->clear();
  steps_.clear();  // or a late touch or click would continue them
  // Last: it may set another callback or start the next list.
  if (const auto ended = std::exchange(ended_, {})) ended();
}

void TutorialLayer::markTarget(const TutorialInfo& step) {
  if (step.frame == 1) {
    frame_->setPreferredSize(step.targetSize);
    frame_->setPosition(step.target);
    frame_->runAction(
        RepeatForever::create(Sequence::create(FadeIn::create(0.3f), FadeOut::create(0.6f))));
  } else {
    elements_.put(Mask, Sprite::create(step.mask()));
  }
}

void TutorialLayer::pointAtTarget(const TutorialInfo& step) {
  const bool left = step.fingerleft != 0;
  const Size half = step.targetSize * 0.5f;
  Node* finger = elements_[Finger];
  finger->setRotation(left ? 270 : 0);
  finger->setPosition(step.target +
                      (left ? Point{-half.width - 40, 0} : Point{0, half.height + 20}));
  finger->runAction(bob(left ? Point{20, 0} : Point{0, 20}, 0.4f));
}

void TutorialLayer::showParts(const TutorialInfo& step, bool prepared) {
  elements_.setVisible(Dim, !step.hasTarget() && step.nomask == 0);
  frame_->setVisible(step.hasTarget() && step.frame == 1);
  elements_.setVisible(Mask, prepared && step.hasTarget() && step.frame != 1);
  elements_.setVisible(Finger, prepared && step.type == TutorialInfo::TouchTarget);
  box_->setVisible(prepared);
}

void TutorialLayer::startTutorialInfoStep() {
  const TutorialInfo* step = getCurrentTutorialInfo();
  if (!step) return;
  showParts(*step, true);
  box_->setSentence(*step);
  box_->stopAllActions();
  box_->runAction(MoveTo::create(0.2f, step->position));
}

bool TutorialLayer::isReady() const {
  return !isScheduled(&TutorialLayer::endPrepare) && !isScheduled(&TutorialLayer::execDelay);
}

bool TutorialLayer::onTouchBegan(const Touch& touch) {
  const TutorialInfo* step = getCurrentTutorialInfo();
  if (!step) return false;
  if (!isReady() || step->type != TutorialInfo::TouchTarget ||
      !step->touchArea().contains(toNode(touch.location)))
    return true;
  if (++presses_ > kMostPresses) schedule(&TutorialLayer::execPress);
  return false;
}

void TutorialLayer::execPress(float) {
  if (Director::instance().touches().isDown() || WebClient::instance().isBusy() ||
      UICommon::isLeaving())
    return;
  // What the step waits for is missing, or can't be pressed: go on without the tutorial.
  close();
}

void TutorialLayer::onTouchEnded(const Touch&) {
  const TutorialInfo* step = getCurrentTutorialInfo();
  if (step && isReady() && step->type != TutorialInfo::TouchTarget) nextTutorialInfo();
}

}  // namespace kelvara
