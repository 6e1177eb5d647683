#include "screens/cards/CardOffers.h"

#include "model/Player.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

namespace {

constexpr int32_t kLockedReason = 8;  // no stamp on the icon: its lock is enough

}  // namespace

std::shared_ptr<CardSelectInfo> pickerRecord(CardSelectInfo::Mode mode, int returnLayer,
                                             int32_t maxCount) {
  auto info = std::make_shared<CardSelectInfo>();
  info->mode = mode;
  info->returnLayer = returnLayer;
  info->maxCount = maxCount;
  return info;
}

void clearOffer(CardSelectInfo& info) {
  info.candidates.clear();
  info.disabled.clear();
  info.held.clear();
  info.inDeck.clear();
  info.locked.clear();
}

void offerToGrow(CardSelectInfo& info, const Role& role, const Card& card) {
  info.candidates.insert(card.uid);
  if (role.decks.isCardInDecks(card.uid)) info.inDeck.insert(card.uid);
}

void offerUnlessLocked(CardSelectInfo& info, const Card& card) {
  info.candidates.insert(card.uid);
  if (!card.locked) return;
  info.locked.insert(card.uid);
  info.disabled[card.uid] = kLockedReason;
}

void offerToUseUp(CardSelectInfo& info, const Role& role, const Card& card) {
  offerUnlessLocked(info, card);
  if (role.decks.isCardInDecks(card.uid)) info.disabled[card.uid] = DisableReason::InBattle;
}

void dropUnoffered(CardSelectInfo& info) {
  std::erase_if(info.selected, [&info](int64_t id) {
    return !info.candidates.contains(id) || info.disabled.contains(id);
  });
}

void useUpCards(std::span<const int64_t> uids) {
  for (const int64_t uid : uids) role().cards.erase(uid);
}

}  // namespace kelvara
