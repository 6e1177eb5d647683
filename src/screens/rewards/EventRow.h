#pragma once

#include "ui/kit/Elements.h"
#include "ui/widgets/RewardIcon.h"

// What the rows of an event's steps and those of exchange offers have in common.

namespace kelvara {

constexpr Size kEventRowSize{583, 142.15f};

/// The few positions that differ between the pages' rows.
struct EventRowLayout {
  Point left, right;  // the upper outer corners of the texts in the title bar
  Point icons;
  float iconStep, buttonHeight;
};
constexpr EventRowLayout kOfferLayout{
    .left = {20, 30}, .right = {560, 28}, .icons = {20, 90}, .iconStep = 90, .buttonHeight = 52};

/// The background of a row with `parts` on it, and a rich text at either end of its title bar: see
/// `setTitleBar`.
template <class... Parts>
constexpr auto eventRow(const EventRowLayout& layout, int left, int right, const Parts&... parts) {
  return picture("UI/BonusMenu/img_awdBak.png", {0, kEventRowSize.height})
      .anchor({0, 1})
      .holding(picture("UI/BonusMenu/img_bakTltBg400x40.png", {3.75f, 133.25f})
                   .anchor({0, 1})
                   .holding(group(left, layout.left),
                            richText(right, 24, layout.right, {500, 30}).anchor({1, 1})),
               parts...);
}

/// Sets both texts of a new row's title bar. The left one is shrunk to the room beside the other.
void setTitleBar(Elements& row, int left, std::string_view leftText, int right,
                 std::string_view rightText);

constexpr Element eventRowButton(int id, const char* key, float height) {
  return button(id, key, {493, height}).textSize(28).size({156, 58}).inList();
}

/// The icon at index `k` of a group whose icons are `step` apart, without its text.
RewardIcon* rowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                    const GeneralRewards& boxContent = {});

/// The name of such an icon, at the right end or in the middle of its lower edge.
constexpr Element kNameAtEnd = text("", 20, {95, -82}).anchor({1, 0.5f}).fit({92, 24});
constexpr Element kNameInMiddle = text("", 20, {40, -82}).fit({80, 24});
RewardIcon* namedRowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                         const GeneralRewards& boxContent = {}, const Element& name = kNameAtEnd);

}  // namespace kelvara
