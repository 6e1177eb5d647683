#pragma once

#include <set>

#include "model/Role.h"

namespace kelvara {

/// The expedition and rog open all slots, whatever the level of the player.
constexpr int32_t kAllSlots = 8;

/// Whether no card stands in the deck twice, and all fit into that many slots. The refusal restarts
/// the game, so it is only for what no editor makes: an editor does save a deck above the cost cap,
/// and one with a card or strategy that is gone.
inline bool isSound(const Deck& deck, int32_t slots) {
  std::set<int64_t> uids;
  for (const int64_t uid : deck.cards)
    if (uid != 0 && !uids.insert(uid).second) return false;
  return std::ssize(uids) <= slots;
}

/// Adds a card of the player's, unless his level doesn't allow so dear a deck.
inline void addIfAllowed(const Role& role, Deck& deck, int64_t uid) {
  int32_t cost = role.getCard(uid).getCost();
  for (const int64_t other : deck.cards) cost += role.getCard(other).getCost();
  if (cost <= role.base.deckCost) deck.cards.push_back(uid);
}

}  // namespace kelvara
