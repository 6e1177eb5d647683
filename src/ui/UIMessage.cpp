#include "ui/UIMessage.h"

#include <algorithm>

#include "ui/LabelRichText.h"
#include "ui/ModalLayer.h"
#include "ui/Texts.h"

namespace kelvara {

namespace {

constexpr float kDuration = 0.15f;  // seconds of growing or shrinking
constexpr Point kMiddle{320, 480};

enum Id { Mask, Panel, Title, Body, Confirm, Cancel };

/// What both boxes show beside their buttons.
constexpr Element kBox[] = {
    picture("UI/Common/bgmask.png", kMiddle).id(Mask),
    picture("UI/Common/img_cmnBgS.png", kMiddle).id(Panel),
    text("", 35, {255, 225})
        .in(Panel)
        .id(Title)
        .anchor({0.5f, 0})
        .wrap({100, 40}, AlignX::Centre, AlignY::Centre)
        .shadow(kShadow, 2),
};

constexpr Element kPlainBody = text("", 30, {28, 180})
                                   .in(Panel)
                                   .id(Body)
                                   .anchor({0, 1})
                                   .wrap({464, 130}, AlignX::Centre)
                                   .colour({250, 227, 87})
                                   .shadow(kBlack);

void buildBox(Elements& elements, ScreenLayer* layer, int priority) {
  layer->setTouchEnabled(true);
  layer->setTouchPriority(priority);
  elements.build(layer, kBox);
  for (const Element& button : confirmPair(Confirm, Cancel)) {
    const Element first = button.touch(priority - 1);
    elements.build(elements[Panel], {&first, 1});
  }
}

void showTitle(Elements& elements, MessageType type, const std::string& title) {
  elements.setText(Title, title.empty() ? str("MESSAGEBOX_TIP_WORD") : title);
  for (int button : {Confirm, Cancel}) elements.setVisible(button, type != MessageType::Tap);
}

}  // namespace

bool UIMessage::init() {
  buildBox(elements_, this, touch::kMessage);
  elements_.onClick(Confirm, [this] { answer(MessageReturnType::Confirm); });
  elements_.onClick(Cancel, [this] { answer(MessageReturnType::Cancel); });
  setProgress(0);
  return true;
}

void UIMessage::initMessage(MessageType type, const std::string& text, const std::string& title,
                            MessageCallback callback) {
  type_ = type;
  callback_ = std::move(callback);
  showTitle(elements_, type, title);

  Node* panel = elements_[Panel];
  if (Node* old = panel->childByTag(Body)) old->removeFromParent();
  auto* body = LabelRichText::create(text, TextStrings::getFontName(), 28, {470, 90}, 3);
  body->setAnchorPoint(0, 0.5f);
  body->setPosition(30, type == MessageType::Tap ? 110 : 140);
  body->setAlignmentCenter();
  body->setVerticalAlignmentCenter();
  body->setTag(Body);
  panel->addChild(body);
}

void UIMessage::answer(MessageReturnType answer) {
  if (shown_ && callback_) callback_(answer);
}

bool UIMessage::onTouchBegan(const Touch&) {
  if (type_ == MessageType::Tap) answer(MessageReturnType::Confirm);
  return true;
}

void UIMessage::setProgress(float t) {
  elements_[Panel]->setScale(std::max(t, 0.001f));
  elements_[Mask]->setOpacity(static_cast<uint8_t>(t * 255));
}

bool UIMessage::StartAnimateIn() {
  elapsed_ = 0;
  shown_ = false;
  return true;
}

bool UIMessage::UpdateAnimateIn(float dt) {
  elapsed_ += dt;
  setProgress(std::min(elapsed_ / kDuration, 1.0f));
  return elapsed_ < kDuration;
}

bool UIMessage::StartAnimateOut() { return StartAnimateIn(); }

bool UIMessage::UpdateAnimateOut(float dt) {
  elapsed_ += dt;
  setProgress(std::max(1 - elapsed_ / kDuration, 0.0f));
  return elapsed_ < kDuration;
}

bool UISystemMessage::init() {
  buildBox(elements_, this, touch::kSystemMessage);
  elements_.build(this, {&kPlainBody, 1});
  const auto tells = [this](MessageReturnType answer) {
    return [this, answer] {
      if (callback_) callback_(answer);
    };
  };
  elements_.onClick(Confirm, tells(MessageReturnType::Confirm));
  elements_.onClick(Cancel, tells(MessageReturnType::Cancel));
  return true;
}

void UISystemMessage::initMessage(MessageType type, const std::string& text,
                                  const std::string& title, MessageCallback callback) {
  callback_ = std::move(callback);
  showTitle(elements_, type, title);
  elements_.setText(Body, text);
}

}  // namespace kelvara
