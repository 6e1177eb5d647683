#include "screens/shop/BuyCardIconPopupLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "config/Tables.h"
#include "ui/widgets/GuideIcon.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

bool buyCardGuideSortFunction(int32_t a, int32_t b) {
  const auto key = [](int32_t id) {
    const CardConfig* card = tables().getCardConfig(id);
    return card ? std::tuple(false, -card->rarity, card->country, id) : std::tuple(true, 0, 0, id);
  };
  return key(a) < key(b);
}

void BuyCardIconPopupLayer::setCardInfo(const Chances& first, const Chances& second) {
  append(first, false);
  append(second, true);
}

void BuyCardIconPopupLayer::append(const Chances& chances, bool isTagged) {
  for (const auto& [cardId, chance] : chances) odds_.push_back({cardId, chance, isTagged});
  std::ranges::sort(odds_.end() - std::ssize(chances), odds_.end(), buyCardGuideSortFunction,
                    &Odds::cardId);
}

Node* BuyCardIconPopupLayer::makeIcon(int index) {
  const Odds& odds = odds_[index];
  auto* icon =
      UICardGuideIcon::create(odds.cardId, UICardGuideIcon::PlainName, odds.isTagged, band());
  icon->setCallback([this](int cardId) { onClickCard(cardId); });
  addNamePlate(icon, iconLabel(fmt::format("{:.2f}%", odds.chance), 20));
  return icon;
}

void BuyCardIconPopupLayer::onClickCard(int cardId) {
  if (callback_) callback_(cardId);
  removeFromParent();
}

}  // namespace kelvara
