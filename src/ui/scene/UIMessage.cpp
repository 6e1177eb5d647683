#include "ui/scene/UIMessage.h"

#include <algorithm>
#include <utility>

#include "ui/kit/Furniture.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

constexpr float kDuration = 0.15f;  // seconds of growing or shrinking
constexpr float kHeadStart = 0.001f, kSmallest = 0.001f;

enum Id { Mask, Panel, Title, Body, Confirm, Cancel };

// clang-format off
constexpr auto box(const Element& body) {
  return table(
      picture(kMaskFile, kCentre).id(Mask),
      picture("UI/Common/img_cmnBgS.png", kCentre).id(Panel).holding(
          text(Title, 35, {255, 225}).anchor({0.5f, 0}).wrap({440, 40}).centred()
              .shadow(kShadow, 2),
          body.id(Body),
          confirmPair(Confirm, Cancel)));
}

/// A text begins at `top`, or higher if it would end below `end`.
struct BodyPlace {
  float top, end;
};
constexpr BodyPlace kAlone{155, 25}, kAboveButtons{185, 94};
constexpr float kBelowTitle = 215;
constexpr Size kBodyBox{470, 90};
constexpr Element kRichBody =
    richText("", 28, {20, 0}, kBodyBox).anchor({0, 0.5f}).centred().lineSpacing(3);
constexpr Element kPlainBody =
    text("", 30, {28, 180}).anchor({0, 1}).wrap({464, 130}).align(AlignX::Centre)
        .colour({250, 227, 87}).shadow(kBlack);
// clang-format on

}  // namespace

void MessageLayer::build(const Element& body, int priority) {
  setTouchEnabled(true);
  setTouchPriority(priority);
  elements_.setBand(priority - 1);
  elements_.build(this, box(body));
  elements_.onClick(Confirm, [this] { answer(MessageReturnType::Confirm); });
  elements_.onClick(Cancel, [this] { answer(MessageReturnType::Cancel); });
}

void MessageLayer::initMessage(MessageType type, const std::string& text, const std::string& title,
                               MessageCallback callback) {
  callback_ = std::move(callback);
  elements_.setText(Title, title.empty() ? str("MESSAGEBOX_TIP_WORD") : title);
  elements_.setText(Body, text);
  for (const Id button : {Confirm, Cancel}) elements_.setVisible(button, type != MessageType::Tap);
}

void MessageLayer::answer(MessageReturnType answer) {
  if (callback_) callback_(answer);
}

bool UIMessage::init() {
  build(kRichBody, touch::kMessage);
  showProgress(0);
  return true;
}

void UIMessage::initMessage(MessageType type, const std::string& text, const std::string& title,
                            MessageCallback callback) {
  MessageLayer::initMessage(type, text, title, std::move(callback));
  type_ = type;
  const BodyPlace& place = type == MessageType::Tap ? kAlone : kAboveButtons;
  auto* body = elements_.get<LabelRichText>(Body);
  body->setRoom(kBelowTitle - place.end);
  const float top = std::max(place.top, place.end + body->contentSize().height);
  body->setPositionY(top - kBodyBox.height / 2);  // the middle of its box
}

bool UIMessage::UpdateAnimateIn(float dt) {
  elapsed_ += dt;
  showProgress(std::min(elapsed_ / kDuration, 1.0f));
  return elapsed_ < kDuration;
}

bool UIMessage::UpdateAnimateOut(float dt) {
  elapsed_ += dt;
  showProgress(std::max(1 - elapsed_ / kDuration, 0.0f));
  return elapsed_ < kDuration;
}

bool UIMessage::onTouchBegan(const Touch&) {
  if (type_ == MessageType::Tap) answer(MessageReturnType::Confirm);
  return true;
}

void UIMessage::answer(MessageReturnType answer) {
  if (shown_) MessageLayer::answer(answer);
}

bool UIMessage::startAnimation() {
  elapsed_ = kHeadStart;
  shown_ = false;
  return true;
}

void UIMessage::showProgress(float progress) {
  elements_[Panel]->setScale(std::max(progress, kSmallest));
  elements_[Mask]->setOpacity(static_cast<uint8_t>(progress * 255));
}

void MessageQueue::exec(float dt) {
  if (state_ == State::Entering && !box_->UpdateAnimateIn(dt)) {
    box_->EndAnimateIn();
    state_ = State::Shown;
  } else if (state_ == State::Leaving && !box_->UpdateAnimateOut(dt)) {
    box_->removeFromParent(false);
    messages_.pop_front();
    state_ = State::Idle;
  }
  // In the same frame, so that nothing below can be touched between two messages.
  if (state_ == State::Idle && !messages_.empty()) open();
}

void MessageQueue::open() {
  const MessageBoxInfo& info = messages_.front();
  box_->initMessage(info.type, info.text, info.title,
                    [this](MessageReturnType pressed) { answer(pressed); });
  scene_.addChild(box_, z_);
  box_->StartAnimateIn();
  state_ = State::Entering;
}

void MessageQueue::answer(MessageReturnType answer) {
  box_->StartAnimateOut();
  state_ = State::Leaving;
  // The callback runs only once. A message that it adds is shown as soon as this one has gone.
  if (const MessageCallback callback = std::exchange(messages_.front().callback, nullptr))
    callback(answer);
}

bool UISystemMessage::init() {
  build(kPlainBody, touch::kSystemMessage);
  return true;
}

}  // namespace kelvara
