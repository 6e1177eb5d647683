#include "model/RoleChanges.h"

#include <algorithm>
#include <type_traits>

namespace kelvara {
namespace {

/// Visits the amounts of a reward, without its ratios.
void eachAmount(auto& rewards, auto visit) {
  auto io = [&](auto&... words) {
    const auto take = [&](auto& word) {
      if constexpr (std::is_integral_v<std::remove_cvref_t<decltype(word)>>) visit(word);
    };
    (take(words), ...);
    return true;
  };
  GeneralRewardsReturn::words(rewards, io);
}

template <class Item>
void addItems(std::map<int32_t, Item>& held, const std::vector<Item>& items) {
  for (const Item& item : items) addItem(held, item);
}

}  // namespace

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

void addRewards(GeneralRewardsReturn& sum, const GeneralRewardsReturn& part) {
  std::vector<int32_t> amounts;
  eachAmount(part, [&](int32_t amount) { amounts.push_back(amount); });
  eachAmount(sum, [next = amounts.begin()](int32_t& amount) mutable { amount += *next++; });
  sum.goldRatio = part.goldRatio;
  sum.expRatio = part.expRatio;
  sum.ptsRatio = part.ptsRatio;

  const auto append = [](auto& list, const auto& items) {
    list.insert(list.end(), items.begin(), items.end());
  };
  append(sum.cards, part.cards);
  append(sum.strategies, part.strategies);
  append(sum.strategyPieces, part.strategyPieces);
  append(sum.inscriptions, part.inscriptions);
  append(sum.cardPieces, part.cardPieces);
  append(sum.cardEvolvePills, part.cardEvolvePills);
  append(sum.festivalMoney, part.festivalMoney);
  append(sum.runes, part.runes);
  append(sum.skins, part.skins);
}

}  // namespace kelvara
