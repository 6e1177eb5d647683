#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace kelvara {

/// How many slots a deck has, including those not open yet.
constexpr int kDeckSlots = 8;

/// A lineup. Rog decks hold configuration ids instead of unique ids.
struct Deck {
  std::string name;  // empty: the screens show a default
  int32_t extraWord = -1;
  int64_t strategy = 0;           // unique id, 0 none
  int32_t strategyStartTurn = 0;  // the round from which the strategy may be used
  std::vector<int64_t> cards;     // unique ids in slot order, 0 an empty slot; at most 8

  bool isEmpty() const {
    return std::ranges::none_of(cards, [](int64_t uid) { return uid > 0; });
  }
  /// Empties the deck, which keeps its name.
  void reset() {
    Deck empty;
    empty.name.swap(name);
    *this = std::move(empty);
  }
  /// Applies the player's edits. `extraWord` is for the server only, and stays.
  void update(Deck edited) {
    edited.extraWord = extraWord;
    *this = std::move(edited);
  }

  static bool fields(auto& self, auto& io) {
    return io(self.extraWord, self.name, self.cards, self.strategy, self.strategyStartTurn);
  }
  bool operator==(const Deck&) const = default;
};

/// An empty deck for an index out of range: some indexes come from the server.
template <size_t n>
const Deck& deckAt(const std::array<Deck, n>& decks, int64_t index) {
  static const Deck none;
  return index >= 0 && index < static_cast<int64_t>(n) ? decks[index] : none;
}

/// The player's usual decks. Some modes have decks of their own.
struct DeckInfo {
  uint32_t current = 0;        // read it with `deckAt`
  std::array<Deck, 40> decks;  // 4 are free, more can be bought
  Deck defensiveDeck;          // fights those who attack the player in the arena

  // The defensive deck is not searched.
  bool isCardInDecks(int64_t uid) const {
    return std::ranges::any_of(decks, [uid](const Deck& deck) {
      return std::ranges::find(deck.cards, uid) != deck.cards.end();
    });
  }
  bool isStrategyInDecks(int64_t uid) const {
    return std::ranges::find(decks, uid, &Deck::strategy) != decks.end();
  }

  static bool fields(auto& self, auto& io) {
    return io(self.current, self.defensiveDeck, self.decks);
  }
  bool operator==(const DeckInfo&) const = default;
};

}  // namespace kelvara
