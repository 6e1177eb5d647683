#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "model/CardSelectInfo.h"
#include "screens/deck/DeckSource.h"

namespace kelvara {

/// One deck while it is edited: always eight slots, and the rules of what may go into them. Slots
/// count from 0 to 7; any other number finds nothing and changes nothing.
class DeckDraft {
 public:
  static constexpr int kStartTurnChoices = 4;

  /// `source` must outlive the draft.
  explicit DeckDraft(const DeckSource& source) : source_(&source) {}

  /// Takes over a stored deck without the cards and the strategy that the source lacks.
  void load(const Deck& stored);
  /// Takes over a deck whatever it holds.
  void copy(const Deck& other);
  /// Forgets what can't be shown: dead cards, and the start turn of a strategy that is gone.
  void tidy();
  void rename(std::string name) { name_ = std::move(name); }
  /// An id of 0 empties the slot.
  void put(int slot, int64_t id);
  void swapCard(int slot, int other);
  /// Picking the present strategy again removes it. Either way the start turn is forgotten.
  void pickStrategy(int64_t id);
  /// 0 is the first turn that the strategy allows.
  void chooseStartTurn(int choice);
  void resetStrategyStartTurn() { startTurn_ = 0; }

  /// Prepares a picker's task: choosing a new card for the slot.
  void offerCards(int slot, CardSelectInfo& task) const;
  void offerStrategies(CardSelectInfo& task) const;

  /// The deck as it is sent: eight ids, or none when all slots are empty.
  Deck toDeck() const;
  /// Writes the deck into a stored one, which keeps its `extraWord`.
  void commit(Deck& stored) const;
  bool differsFrom(const Deck& stored) const;

  const DeckSource& source() const { return *source_; }
  const std::string& name() const { return name_; }
  std::optional<Card> card(int slot) const;
  /// The cards that are there, in the order of their slots.
  std::vector<Card> cards() const;
  std::optional<Strategy> strategy() const { return source_->strategy(strategy_); }
  /// The id of a card that is gone is treated as a card.
  bool isEmpty() const;
  /// Whether a picker would offer a card for its first slot.
  bool canBeFilled() const;
  /// Whether an open slot holds a card that is there.
  bool showsCard() const;
  int32_t calcCost() const;
  /// The first turn that the strategy allows; none for a strategy that the tables lack.
  std::optional<int32_t> firstStartTurn() const;
  /// May lie beyond the choices on offer.
  int startTurnChoice() const;

 private:
  static bool isSlot(int slot) { return slot >= 0 && slot < kDeckSlots; }

  const DeckSource* source_;
  std::string name_;
  std::array<int64_t, kDeckSlots> slots_{};
  int64_t strategy_ = 0;
  int32_t startTurn_ = 0;
};

/// What is shown for the deck at `index`: a numbered name until the player has given it one.
std::string shownDeckName(const std::string& name, int index);

}  // namespace kelvara
