#pragma once

#include "ui/kit/Element.h"

// The rows that the tables of many screens and popups share.

namespace kelvara {

constexpr const char* kMaskFile = "UI/Common/bgmask.png";
constexpr const char* kDotFile = "UI/MainMenu/NotificationBak.png";
/// A frame around elements that belong together.
constexpr const char* kBoxFile = "UI/Common/img_cntBg9Slc.png";
/// The bar across something that the player can't use yet.
constexpr const char* kLockBarFile = "UI/ActivityMenu/img_tipBarLckBg.png";

/// The background of a title bar.
constexpr Element kTitleGround = picture("UI/Common/img_cmnTltBg.png", {320, 793});
/// The room that a title or name has between the buttons on both sides.
constexpr Size kTitleRoom{264, 0};

/// For popups and pages; screens get theirs from `TitledLayer`.
constexpr auto titleBar(const char* key, Point place = kTitleGround.properties.place) {
  return table(kTitleGround.at(place), title(key, place).fit(kTitleRoom));
}

/// The button to the left of the title bar; screens get theirs from `ReturnLayer`.
constexpr Element backButton(int id) {
  return button(id, "BACK", {22, 760}).look("UI/Common/btn_l.png").anchor({0, 0});
}

/// The button to the right of the title bar.
constexpr Element cornerButton(int id, const char* key) {
  return button(id, key, {618, 790}).look("UI/Common/btn_r.png").anchor({1, 0.5f});
}

/// Marks a button or tab that leads to something new or unclaimed.
constexpr Element newsDot(Point place) {
  return picture(kDotFile, place).anchor({0, 0}).scale(0.9f);
}

/// The ornaments that hang down both edges of a screen or large panel from the height `top`.
constexpr auto sideFrames(float top, Point scale = {1, 1}) {
  const Element side = picture("UI/MainMenu/img_mainFgRL.png", {}).scale(scale.x, scale.y);
  return table(side.at({0, top}).anchor({0, 1}), side.at({640, top}).anchor({1, 1}).flipX());
}

/// The background of a popup. It is a button, so that touches on it don't reach the mask.
constexpr Element panel(const char* file, Point place) {
  return button({}, "", place).look(file).still();
}

/// Darkens the screen behind a popup and takes its touches.
constexpr Element mask(int id) { return panel(kMaskFile, kCentre).id(id); }

/// CONFIRM and CANCEL side by side on a small panel. They ignore a tap that was meant for the
/// previous question, which may have had them in the same place.
constexpr auto confirmPair(int confirm, int cancel, float y = 59) {
  return table(button(confirm, "CONFIRM", {143, y}).spends(),
               button(cancel, "CANCEL", {367, y}).spends());
}

}  // namespace kelvara
