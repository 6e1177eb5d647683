#pragma once

#include <set>

#include "model/Role.h"

namespace kelvara {

/// The expedition and rog open all slots, whatever the level of the player.
constexpr int32_t kAllSlots = 8;

/// Whether the deck has no card twice and fits into that many slots. A refusal restarts the game,
/// so this accepts whatever an editor may save: even a deck above the cost cap, or with a card or
/// strategy that is gone.
inline bool isSound(const Deck& deck, int32_t slots) {
  std::set<int64_t> uids;
  for (const int64_t uid : deck.cards)
    if (uid != 0 && !uids.insert(uid).second) return false;
  return std::ssize(uids) <= slots;
}

/// Adds one of the player's cards, unless the deck would cost more than their level allows.
inline void addIfAllowed(const Role& role, Deck& deck, int64_t uid) {
  int32_t cost = role.getCard(uid).getCost();
  for (const int64_t other : deck.cards) cost += role.getCard(other).getCost();
  if (cost <= role.base.deckCost) deck.cards.push_back(uid);
}

}  // namespace kelvara
