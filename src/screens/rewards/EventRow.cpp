#include "screens/rewards/EventRow.h"

namespace kelvara {

namespace {

enum Id { Name };

constexpr float kIconScale = 0.8f;

}  // namespace

void setTitleBar(Elements& row, int left, std::string_view leftText, int right,
                 std::string_view rightText) {
  constexpr float kGap = 10;
  row.setText(right, rightText);
  const float room = row[right]->boundingBox().x - kGap - row[left]->position().x;
  Elements label;  // in the middle of its line, whatever its size
  label.build(row[left],
              richText(Name, 24, {0, -21}, {room, 30}).align(AlignX::Left, AlignY::Centre));
  label.setText(Name, leftText);
}

RewardIcon* rowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                    const GeneralRewards& boxContent) {
  auto* icon =
      RewardIcon::create(item, {.popupParent = page, .showText = false, .boxContent = boxContent});
  icon->setScale(kIconScale);
  icon->setPositionX(step * static_cast<float>(k));
  return icon;
}

RewardIcon* namedRowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                         const GeneralRewards& boxContent, const Element& name) {
  RewardIcon* icon = rowIcon(k, step, item, page, boxContent);
  Elements label;
  label.build(icon, name.id(Name));
  label.setText(Name, icon->caption());
  return icon;
}

}  // namespace kelvara
