#include "model/RoleChanges.h"

#include <algorithm>

#include "config/ConfigManager.h"

namespace kelvara {
namespace {

template <class Item>
void addItems(std::map<int32_t, Item>& held, const std::vector<Item>& items) {
  for (const Item& item : items) addItem(held, item);
}

/// Adds a point for each whole interval; the time left over counts towards the next point.
void regenerate(auto& energy, DateTime& stamp, int32_t cap, int64_t secondsPerPoint,
                const DateTime& now) {
  if (energy >= cap) return;
  const int64_t gained = DateTime::timeSpan(now, stamp) / secondsPerPoint;
  if (gained < 1) return;
  if (energy + gained < cap) {
    energy += gained;
    stamp = stamp.addSeconds(gained * secondsPerPoint);
  } else {
    energy = cap;
    stamp = now;
  }
}

}  // namespace

void regenerateAP(RoleBase& base, const DateTime& now) {
  regenerate(base.ap, base.apTime, vipOf(base).apMax, kSecondsPerAP, now);
}

void regeneratePP(RoleBase& base, const DateTime& now) {
  regenerate(base.pp, base.ppTime, vipOf(base).ppMax, kSecondsPerPP, now);
}

void addCard(Role& role, const Card& card) {
  role.cards[card.uid] = card;
  role.updateGuideCard(card.id);
}

void applyReward(Role& role, const RoleBase& base, const GeneralRewardsReturn& rewards) {
  role.base = base;
  for (const Card& card : rewards.cards)
    if (card.extraFlag <= 0) addCard(role, card);  // otherwise pieces, which `cardPieces` holds too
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
