#include "screens/cards/CardSelectLayer.h"

#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardScrollView.h"

namespace kelvara {

std::optional<Card> CardSelectLayer::findCard(int64_t id) const {
  Card card;
  return client().getCardInfo(id, card) ? std::optional(card) : std::nullopt;
}

PickerList* CardSelectLayer::createList() {
  std::vector<Card> cards;
  for (const int64_t id : info().candidates)
    if (const auto card = findCard(id); card && passesFilter(*card, info().filter))
      cards.push_back(*card);
  sortCards(cards, order_);
  return CardScrollView::create(std::move(cards), listArea(CardScrollView::kWidth), band());
}

DetailPopup* CardSelectLayer::createDetail(int64_t id, bool toConfirm) {
  const std::optional<Card> card = findCard(id);
  if (!card) return nullptr;
  if (toConfirm) return cardDetail<CardDetailDeckSelectLayer>(*card);
  CardDetailLayer* detail = cardDetail(*card);
  detail->setDropGotoEnable(!isPopup());  // the deck below a popup would lose its edits
  return detail;
}

void CardSelectLayer::onDetailCallBack(int64_t id, int result) {
  PickerLayer::onDetailCallBack(id, result);
  if (isPopup()) removeFromParent();
}

}  // namespace kelvara
