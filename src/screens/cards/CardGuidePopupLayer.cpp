#include "screens/cards/CardGuidePopupLayer.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "ui/widgets/GuideIcon.h"

namespace kelvara {

namespace {

enum Id { Grid, Icon };

constexpr auto kPopup = panel("UI/Common/img_cntBg9.png", {320, 186})
                            .size({611, 516})
                            .anchor({0.5f, 0})
                            .holding(list(Grid, {18, 19}, {575, 480}, {{115, 109}, 5}).noBounce());
constexpr auto kCell = table(group(Icon, {7, 101}));

}  // namespace

bool CardGuidePopupLayer::init(Callback picked) {
  picked_ = std::move(picked);
  if (!ModalLayer::init(kPopup, touch::kPicker)) return false;

  const std::set<int32_t>& known = role().guideCards;
  std::vector<int32_t> ids;
  tables().getCardGuideList(ids);
  std::erase_if(ids, [&](int32_t id) { return !known.contains(id); });
  elements_.fill(Grid, std::move(ids), kCell, [this](Elements& cell, int32_t id) {
    GuideIcon* icon = UICardGuideIcon::create(id, UICardGuideIcon::NoName, false, cell.band());
    icon->setCallback([this](int cardId) { pick(cardId); });
    cell.put(Icon, icon);
  });
  return true;
}

void CardGuidePopupLayer::pick(int cardId) {
  if (picked_) picked_(cardId);
  removeFromParent();
}

}  // namespace kelvara
