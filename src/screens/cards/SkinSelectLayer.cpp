#include "screens/cards/SkinSelectLayer.h"

#include "screens/cards/SkinDetailLayer.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

// Its band lies above the card's detail.
SkinSelectLayer::SkinSelectLayer()
    : IconGridPopup({.captionKey = "SKIN_SELECT_INFO", .band = touch::kDetail - 1}) {}

bool SkinSelectLayer::init(std::vector<SkinInfo> skins, int32_t worn, Callback chosen,
                           bool clickable) {
  skins_ = std::move(skins);
  worn_ = worn;
  chosen_ = std::move(chosen);
  clickable_ = clickable;
  return true;
}

Node* SkinSelectLayer::makeIcon(int index) {
  const SkinInfo& skin = skins_[index];
  GeneralRewards reward;
  reward.pushSkinInstance(skin);
  RewardIcon* icon = RewardIcon::create(reward, {.popupParent = this, .touchPriority = band()});
  if (clickable_) icon->setCallback([this, id = skin.id](RewardIcon*) { onClicked(id); });
  return icon;
}

void SkinSelectLayer::onClicked(int32_t skin) {
  if (skin == worn_) return UICommon::tell(str("E_SKIN_SAME"));
  detail_.open(this, skinDetail<SkinChangeDetailLayer>(skin, [this, skin](int result) {
                 detail_.close();
                 if (result == DetailResult::Change) report(skin);
               }));
}

void SkinSelectLayer::report(int32_t skin) const {
  if (chosen_) chosen_(skin);
}

}  // namespace kelvara
