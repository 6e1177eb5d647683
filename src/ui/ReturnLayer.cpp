#include "ui/ReturnLayer.h"

#include "config/TextStrings.h"
#include "ui/Elements.h"
#include "ui/LayerId.h"
#include "ui/UICommon.h"

namespace kelvara {

namespace {

constexpr Point kTitlePlace{320, 793}, kBackPlace{22, 760};
constexpr float kSlideWay = 320;
constexpr float kSlideSpeed = 5;  // slides a second

constexpr Element kBack = button(0, "BACK", kBackPlace)
                              .look("UI/Common/btn_l.png")
                              .anchor({0, 0})
                              .still()
                              .touch(touch::kReturn);

}  // namespace

bool TitledLayer::init() {
  // There from the start, so that a title that comes later lies below the rest as well.
  bar_ = sprite("UI/Common/img_cmnTltBg.png");
  title_ = FontLabel::create("", "fonts/font1.fnt");
  for (Node* node : {static_cast<Node*>(bar_), static_cast<Node*>(title_)}) {
    node->setPosition(kTitlePlace);
    addChild(node);
  }
  bar_->setVisible(false);
  setTitle(std::string(titleKey_));
  return true;
}

bool TitledLayer::init(std::string_view titleKey) {
  titleKey_ = titleKey;
  return init();
}

void TitledLayer::setTitle(std::string_view key) {
  if (key.empty()) return;
  titleKey_ = key;
  bar_->setVisible(true);
  title_->setText(TextStrings::getTitle(titleKey_));
}

ReturnLayer::ReturnLayer(int self, int back, std::string titleKey)
    : TitledLayer(std::move(titleKey)) {
  SetLayerFromTo(self, back);
}

bool ReturnLayer::init() {
  if (!TitledLayer::init()) return false;
  back_ = static_cast<GameButton*>(build(kBack));
  back_->onClick([this] { onReturn(); });
  addChild(back_);
  return true;
}

void ReturnLayer::onReturn() {
  UICommon::enterLayer(selfId(), backId() >= 0 ? backId() : LayerId::Main);
}

void ReturnLayer::setAnimatePosition(float t) {
  back_->setPosition(kBackPlace - Point{kSlideWay * t, 0});
}

bool ReturnLayer::startSlide(float from) {
  if (slideState_ != 0) return false;
  progress_ = from;
  setAnimatePosition(from);
  return true;
}

bool ReturnLayer::slide(float change, float end) {
  progress_ += kSlideSpeed * change;
  const bool arrived = change < 0 ? progress_ <= end : progress_ >= end;
  if (arrived) progress_ = end;
  setAnimatePosition(progress_);
  return !arrived;
}

bool ReturnLayer::StartAnimateIn() { return startSlide(1); }
bool ReturnLayer::UpdateAnimateIn(float dt) { return slide(-dt, 0); }
bool ReturnLayer::StartAnimateOut() { return startSlide(0); }
bool ReturnLayer::UpdateAnimateOut(float dt) { return slide(dt, 1); }

}  // namespace kelvara
