#include "screens/campaign/MapTopBar.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Ground, Level, Exp, ExpBar, Points, PointsBar, Countdown };

/// The bar gets touches after the map, so that a drag on the bar moves the map too, but before the
/// levels below the bar.
constexpr int kBand = touch::kMap + 1;

constexpr Element digits(Id id, Point place) {
  return title(id, place).font("fonts/number2.plist");
}

constexpr auto barOn(const char* ground) {
  constexpr Size kGauge{200, 5};
  return picture(ground, {0, 0})
      .id(Ground)
      .anchor({0, 1})
      .holding(digits(Level, {64, 28}).colour(kAmber).scale(0.6f),
               digits(Exp, {90, 20}).anchor({0, 0}).scale(0.4f),
               bar(ExpBar, "UI/Scene/img_msnExpBar.png", {85, 12}).size(kGauge),
               digits(Points, {400, 20}).anchor({0, 0}).scale(0.4f),
               bar(PointsBar, "UI/Scene/img_msnApBar.png", {393, 12}).size(kGauge),
               text(Countdown, 20, {593, 20}).anchor({1, 0}).colour(kYellow));
}

}  // namespace

bool MapTopBar::init() {
  elements_.build(this, barOn(ground_));
  setTouchPriority(kBand);
  setTouchEnabled(true);
  return true;
}

bool MapTopBar::onTouchBegan(const Touch& touch) {
  return elements_[Ground]->isHit(touch.location);
}

void MapTopBar::onEnter() {
  Node::onEnter();
  schedule(&MapTopBar::refresh, 1);
  refresh(0);
}

void MapTopBar::refresh(float) {
  const Energy energy = energy_(player());
  elements_.setText(Level, player().level);
  showGauge(Exp, ExpBar, player().exp, tables().getRoleExp(player().level)->exp);
  showGauge(Points, PointsBar, energy.points, energy.cap);
  elements_.setText(Countdown, clockDigits(energy.secondsToFull(DateTime::now())));
}

void MapTopBar::showGauge(int label, int bar, int32_t value, int32_t full) {
  elements_.setText(label, fmt::format("{}/{}", value, full));
  elements_.setProgress(bar, full == 0 ? 1 : static_cast<float>(value) / static_cast<float>(full));
}

}  // namespace kelvara
