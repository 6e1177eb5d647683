#include "ui/scene/DialogLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "config/Tables.h"
#include "engine/Action.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

struct Side {
  Point boxFrom, figureFrom, figure, name, nameAnchor;
};
constexpr Side kLeftSide{{-320, 170}, {120, 240}, {170, 240}, {320, 165}, {0, 0.5f}};
constexpr Side kRightSide{{960, 170}, {515, 240}, {465, 240}, {315, 165}, {1, 0.5f}};

constexpr Element kName = text("", 42, {}).fit({310, 0}).shadow(kShadow, 0).z(2);
constexpr Point kNewest{320, 170}, kRowStep{0, 480};

/// While this timer runs, taps are ignored.
constexpr const char* kInputLock = "inputLock";
constexpr float kLockSeconds = 0.7f;

const Side& sideOf(const DialogSentenceInfo& sentence) {
  return sentence.isLeft ? kLeftSide : kRightSide;
}

void moveLater(Node* node, Point from, float delay, float seconds, Point to) {
  node->setPosition(from);
  node->runAction(Sequence::create(Delay::create(delay), MoveTo::create(seconds, to)));
}

}  // namespace

bool DialogNode::init() {
  SpeechBox::init(270, 0);
  elements_.build(elements_[Ground], kName.id(Name));
  return true;
}

void DialogNode::setSentence(const DialogSentenceInfo& sentence) {
  const Side& side = sideOf(sentence);
  say(sentence.text, sentence.dubbing, sentence.isLeft);
  elements_.setText(Name, "");
  if (sentence.icon < 1) return;

  Sprite* figure = sprite(fmt::format("card/Standard/{}.png", sentence.icon));
  moveLater(figure, side.figureFrom, 0.5f, 0.45f, side.figure);
  elements_.put(Speaker, figure);

  if (const CardConfig* card = tables().getCardConfig(sentence.icon))
    elements_.setText(Name, card->name);
  elements_[Name]->setAnchorPoint(side.nameAnchor);
  elements_[Name]->setPosition(side.name);
  fadeInLate(elements_[Name]);
}

bool DialogLayer::init() {
  setTouchPriority(touch::kMessage);
  setTouchEnabled(true);
  Elements().build(this, picture(kMaskFile, kCentre));
  for (DialogNode*& box : boxes_) {
    box = DialogNode::create();
    box->setVisible(false);
    addChild(box);
  }
  return true;
}

void DialogLayer::showDialog(int32_t id, std::function<void()> finished) {
  finished_ = std::move(finished);
  DialogTextInfoManager& dialogues = DialogTextInfoManager::instance();
  if (!dialogues.isDialogRead(id)) {
    if (const DialogTextInfo* dialogue = dialogues.getDialogText(id))
      sentences_ = dialogue->sentences;
    dialogues.saveDialogProcess(id);
  }
  nextDialogNode();
}

void DialogLayer::nextDialogNode() {
  if (shown_ == sentences_.size()) return endDialog();
  const DialogSentenceInfo& sentence = sentences_[shown_++];
  DialogNode* newest = boxes_.front();
  for (DialogNode* box : boxes_) {
    box->stopAllActions();
    box->setZ(box == newest ? 1 : -1);  // the earlier lines lie behind the dimmer
    if (box != newest) box->runAction(MoveBy::create(0.2f, kRowStep));
  }
  moveLater(newest, sideOf(sentence).boxFrom, 0.4f, 0.2f, kNewest);
  newest->setVisible(true);
  newest->setSentence(sentence);
  std::ranges::rotate(boxes_, boxes_.begin() + 1);
  scheduleOnce(kInputLock, [](float) {}, kLockSeconds);
}

void DialogLayer::endDialog() {
  const auto finished = std::exchange(finished_, {});
  removeFromParent();
  if (finished) finished();
}

bool DialogLayer::onTouchBegan(const Touch&) {
  if (!isScheduled(kInputLock)) nextDialogNode();
  return true;
}

}  // namespace kelvara
