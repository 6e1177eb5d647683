#include "screens/cards/CardScrollView.h"

#include "base/Lookup.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {
constexpr CellGrid kGrid{{120, 180}, 4};
constexpr int kTutorialCards = 6;
}  // namespace

bool CardScrollView::init(std::vector<Card> cards, Rect area, int band) {
  cards_ = std::move(cards);
  setPosition(area.x, area.y);
  return PickerList::init(uidsOf(cards_), {area.width, area.height}, kGrid, band);
}

void CardScrollView::onEnter() {
  PickerList::onEnter();
  offerToTutorial(kTutorialCards);
}

MarkedIcon* CardScrollView::buildIcon(int index) {
  const Card& card = cards_[index];
  CardSprite* icon = CardSprite::create(card, false);
  icon->setCardSpriteType(CardSprite::Deck);
  icon->setAnchorPoint(0, 0);
  icon->setScale(0.35f);
  if (const int32_t* reason = findIn(marks_.disabled, card.uid))
    icon->setCardEnabled(false, *reason);
  icon->setCardLock(marks_.locked.contains(card.uid));
  if (marks_.inDeck.contains(card.uid)) icon->setCardIndeck(true);
  return icon;
}

void CardScrollView::updateLocked(std::set<int64_t> locked) {
  marks_.locked = std::move(locked);
  for (int i = 0; i < count(); ++i)
    if (auto* built = static_cast<CardSprite*>(icon(i)))
      built->setCardLock(marks_.locked.contains(cards_[i].uid));
}

void CardScrollView::updateSkin(const Card& card) {
  const auto listed = std::ranges::find(cards_, card.uid, &Card::uid);
  if (listed == cards_.end() || listed->skin == card.skin) return;
  *listed = card;
  refresh(static_cast<int>(listed - cards_.begin()));
}

}  // namespace kelvara
