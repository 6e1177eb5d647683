#include "screens/deck/PlayerDecks.h"

#include <algorithm>

#include "config/Tables.h"

namespace kelvara {

PlayerDecks::PlayerDecks(const Role& role)
    : role_(role), source_(role), decks_(role.decks.decks.size(), DeckDraft(source_)) {
  getDeckInfo();
}

void PlayerDecks::getDeckInfo() {
  for (size_t i = 0; i < decks_.size(); ++i) decks_[i].load(role_.decks.decks[i]);
  const auto last = static_cast<uint32_t>(role_.base.deckCount() - 1);
  viewed_ = current_ = static_cast<int>(std::min(role_.decks.current, last));
}

void PlayerDecks::view(int index) {
  if (isUsable(index)) viewed_ = index;
}

void PlayerDecks::loadDeck(int index) {
  if (!isUsable(index) || index == viewed_) return;
  Deck other = role_.decks.decks[index];
  other.name = viewed().name();
  viewed().copy(other);
}

MessageUpdatePlayerDeck PlayerDecks::request() const {
  DeckInfo all{.current = static_cast<uint32_t>(current_),
               .defensiveDeck = role_.decks.defensiveDeck};
  std::ranges::transform(decks_, all.decks.begin(), &DeckDraft::toDeck);
  return {std::move(all)};
}

bool PlayerDecks::checkNeedUpdate() const {
  const auto same = [](const DeckDraft& draft, const Deck& deck) {
    return !draft.differsFrom(deck);
  };
  return static_cast<uint32_t>(current_) != role_.decks.current ||
         !std::ranges::equal(decks_, role_.decks.decks, same);
}

PlayerDecks::Leaving PlayerDecks::leaving() const {
  if (isCurrentEmpty()) return Leaving::Refused;
  if (!checkNeedUpdate()) return Leaving::Free;
  if (viewed_ == current_) return Leaving::Save;
  return decks_[viewed_].isEmpty() ? Leaving::Refused : Leaving::AskAndSave;
}

void setDeckInfo(DeckInfo& stored, const DeckInfo& saved) {
  for (size_t i = 0; i < stored.decks.size(); ++i) stored.decks[i].update(saved.decks[i]);
  stored.current = saved.current;
}

ExtraDeckOffer extraDeckOffer(const RoleBase& player, bool closesAboveTopVip) {
  const int32_t vip = common().getBuyExtraDeckVip(player.extraDeckCount);
  const int32_t price = common().getBuyExtraDeckCost(player.extraDeckCount);
  const bool unreachable = vip >= std::ssize(tables().all().vipLevels);
  if (vip < 0 || price < 0 || (closesAboveTopVip && unreachable)) return {};
  if (player.vipLevel < vip) return {ExtraDeckOffer::NeedsVip, vip};
  return {ExtraDeckOffer::ForSale, price};
}

}  // namespace kelvara
