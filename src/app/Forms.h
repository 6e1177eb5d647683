#pragma once

#include "ui/kit/Elements.h"
#include "ui/kit/Furniture.h"

// Rows shared by the dialogs that come before the game itself.

namespace kelvara {

constexpr const char* kMediumPanelFile = "UI/Common/img_cmnBgM.png";
constexpr const char* kContentFile = kBoxFile;
/// The touch priority of the login's buttons: before the login screen, which has 0.
constexpr int kLoginBand = -1;
/// That of the login's lists, which open on top of text fields.
constexpr int kLoginListBand = touch::kTextField - 1;
/// The login cuts off longer names and passwords, so every other box for a password has to do the
/// same.
constexpr int kCredentialLength = 20;
/// The colour of placeholder texts.
constexpr Colour kHint{184, 160, 124};

/// A button of the login screen that shows only its text.
constexpr Element textButton(int id, const char* key, Point place) {
  return button(id, key, place).look("").colour(kLemon);
}

/// A row of a list to choose from. `onChoice` gives it its handler and its highlight.
constexpr Element choiceRow(int id, Point place, Size size) {
  return button(id, "", place).look("UI/StartMenu/img_svrBg.png").size(size).inList();
}
void onChoice(Elements& row, int id, std::function<void()> chosen);

constexpr Element dialogTitle(const char* key) {
  return title(key, {255, 360}).font("fonts/font3.fnt").scale(1.1f);
}

/// The text to the left of an input field.
constexpr Element caption(const char* key, Point rightEnd) {
  return title(key, rightEnd).anchor({1, 0.5f}).fit({200, 0}).scale(0.8f);
}

constexpr Element inputFrame(Point leftEnd, const char* file = "UI/StartMenu/img_iptBak.png") {
  return picture(file, leftEnd).anchor({0, 0.5f});
}

/// The large panel for a long text, which goes into the list `listId`.
constexpr auto noticeBoard(int id, int listId, const Element& heading, const auto&... buttons) {
  return picture("UI/Common/img_cmnBgL.png", kCentre)
      .id(id)
      .holding(
          heading.at({320, 825}), sideFrames(890, {1.24f, 1.24f}),
          frame(kContentFile, {320, 430}, {560, 660}).holding(list(listId, {20, 10}, {540, 640})),
          buttons...);
}

/// A box to type into, for an `inputFrame`.
constexpr Element input(int id, Point place, Size size) {
  return editBox(id, "UI/Common/input_bg2.png", place, size);
}

}  // namespace kelvara
