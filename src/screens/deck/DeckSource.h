#pragma once

#include <cstdint>
#include <optional>
#include <set>

#include "model/Role.h"

namespace kelvara {

/// The cards and strategies that a deck may be filled with, by the ids stored in the deck. By
/// default that is the player's collection; a mode with other rules overrides what differs.
class DeckSource {
 public:
  explicit DeckSource(const Role& role) : role_(role) {}
  virtual ~DeckSource() = default;

  /// The card as it would fight, with `id` as its unique id.
  virtual std::optional<Card> card(int64_t id) const;
  virtual std::optional<Strategy> strategy(int64_t id) const;
  virtual std::set<int64_t> cardIds() const;
  virtual std::set<int64_t> strategyIds() const;

  /// How many of the eight slots may be used.
  virtual int slotCount() const;
  /// The level that opens the next slot; none when no level does.
  std::optional<int32_t> nextSlotLevel() const;
  virtual int32_t costCap() const { return role_.base.deckCost; }
  /// What one more card may cost when the others cost `spent`.
  virtual int32_t room(int32_t spent) const { return costCap() - spent; }
  /// A dead card can't be picked and drops out of a deck.
  virtual bool isDead(const Card&) const { return false; }
  /// The level that the strategy requires, if the player has not reached it yet.
  virtual std::optional<int32_t> lockingLevel(const Strategy& strategy) const;

 protected:
  const Role& role_;
};

/// What a roguelike run lends: its cards, and every strategy at its highest level, both by their
/// configuration ids.
class RogDeckSource : public DeckSource {
 public:
  using DeckSource::DeckSource;

  std::optional<Card> card(int64_t id) const override;
  std::optional<Strategy> strategy(int64_t id) const override;
  std::set<int64_t> cardIds() const override;
  std::set<int64_t> strategyIds() const override;
  int32_t costCap() const override;
  std::optional<int32_t> lockingLevel(const Strategy&) const override { return {}; }
};

/// The collection with the wounds of the expedition. All slots are open, and only the cost of a
/// single card has a limit.
class ExpeditionDeckSource : public DeckSource {
 public:
  using DeckSource::DeckSource;

  std::optional<Card> card(int64_t id) const override;
  int slotCount() const override;
  int32_t room(int32_t) const override { return 999; }
  bool isDead(const Card& card) const override { return card.hp <= 0; }
};

}  // namespace kelvara
