#include "model/RoleChanges.h"

#include <algorithm>

#include "model/GeneralRewards.h"

namespace kelvara {
namespace {

template <class Item>
void addItems(std::map<int32_t, Item>& held, const std::vector<Item>& items) {
  for (const Item& item : items) addItem(held, item);
}

}  // namespace

void setCurrency(RoleBase& base, int32_t type, int32_t amount) {
  const RewardKind* kind = getRewardKind(type);
  if (kind && kind->balance) base.*kind->balance = amount;
}

void addCard(Role& role, const Card& card) {
  role.cards[card.uid] = card;
  role.updateGuideCard(card.id);
}

void applyReward(Role& role, const RoleBase& base, const GeneralRewardsReturn& rewards) {
  role.base = base;
  for (const Card& card : rewards.cards) addCard(role, card);
  for (const Strategy& strategy : rewards.strategies) role.strategies[strategy.uid] = strategy;
  addItems(role.strategyPieces, rewards.strategyPieces);
  addItems(role.inscriptions, rewards.inscriptions);
  addItems(role.runes, rewards.runes);
  addItems(role.skins, rewards.skins);
  addItems(role.evolvePills, rewards.cardEvolvePills);
  addItems(role.cardPieces, rewards.cardPieces);
  addItems(role.festivalMoney, rewards.festivalMoney);
}

void removeCardFromDecks(DeckInfo& decks, int64_t uid, const std::vector<int32_t>& indexes) {
  for (const int32_t index : indexes)
    if (index >= 0 && index < std::ssize(decks.decks))
      std::ranges::replace(decks.decks[index].cards, uid, int64_t{0});
}

}  // namespace kelvara
