#include "screens/rewards/EventRow.h"

#include "ui/kit/Elements.h"

namespace kelvara {

namespace {

enum Id { Name };

constexpr float kIconScale = 0.8f;
constexpr Element kName = text("", 20, {40, -95}).id(Name).anchor({0.5f, 0}).wrap({110, 26.35f});

}  // namespace

RewardIcon* rowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                    const GeneralRewards& boxContent) {
  auto* icon =
      RewardIcon::create(item, {.popupParent = page, .showText = false, .boxContent = boxContent});
  icon->setScale(kIconScale);
  icon->setPositionX(step * static_cast<float>(k));
  return icon;
}

RewardIcon* namedRowIcon(int k, float step, const GeneralRewardInfo& item, Node* page,
                         const GeneralRewards& boxContent, AlignX align) {
  RewardIcon* icon = rowIcon(k, step, item, page, boxContent);
  Elements name;
  name.build(icon, kName.align(align, AlignY::Centre));
  name.setText(Name, icon->caption());
  return icon;
}

}  // namespace kelvara
