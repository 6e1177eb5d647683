#include "ui/kit/ReturnLayer.h"

#include <algorithm>

#include "ui/kit/Furniture.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Back };
constexpr Element kBack = backButton(Back).still();

constexpr float kSlideWay = 320;
constexpr float kSlideSpeed = 5;  // slides a second

}  // namespace

void TitledLayer::setTitle(const std::string& key) {
  if (key.empty()) return;
  title_.clear();
  title_.build(this, titleBar(key.c_str()));
}

void TitledLayer::onReturn() {
  if (!returnToHost()) UICommon::enterLayer(selfId(), backId() >= 0 ? backId() : LayerId::Main);
}

ReturnLayer::ReturnLayer(int self, int back, const std::string& titleKey, int band)
    : TitledLayer(titleKey), ownBackId_(back), back_(band) {
  SetLayerFromTo(self, back);
  back_.build(this, kBack);
  back_.onClick(Back, [this] { onReturn(); });
}

void ReturnLayer::setAnimatePosition(float t) {
  back_[Back]->setPosition(kBack.properties.place - Point{kSlideWay * t, 0});
}

void ReturnLayer::showReturnButton(bool shown) { back_.setVisible(Back, shown); }

bool ReturnLayer::startSlide(float from) {
  if (slideState_ != 0) return false;
  progress_ = from;
  setAnimatePosition(from);
  return true;
}

float ReturnLayer::slide(float seconds) {
  progress_ = std::clamp(progress_ + kSlideSpeed * seconds, 0.0f, 1.0f);
  setAnimatePosition(progress_);
  return progress_;
}

}  // namespace kelvara
