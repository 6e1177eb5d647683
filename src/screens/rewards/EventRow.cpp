#include "screens/rewards/EventRow.h"

#include "ui/kit/Elements.h"

namespace kelvara {

namespace {

enum Id { Name };

constexpr float kIconScale = 0.8f;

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
                         const GeneralRewards& boxContent, const Element& name) {
  RewardIcon* icon = rowIcon(k, step, item, page, boxContent);
  Elements label;
  label.build(icon, name.id(Name));
  label.setText(Name, icon->caption());
  return icon;
}

}  // namespace kelvara
