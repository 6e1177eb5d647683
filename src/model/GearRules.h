#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "model/Role.h"

// Inscriptions and runes, together "gear": which card takes which, and at what price.

namespace kelvara {

class ClientInfoManager;

/// The id of the random inscription and of the random rune: the server rolls which one a card gets.
constexpr int32_t kRandomGear = 0;

/// The table's row of one inscription or rune.
struct Gear {
  int32_t id = 0, rarity = 0, section = 0;
  std::string name;
};

/// What differs between inscriptions and runes.
struct GearRules {
  std::optional<Gear> (*find)(int32_t id);
  /// How many the player holds, by id, without those that are used up.
  std::map<int64_t, int32_t> (*held)(const Role&);
  /// Whether the player has an entry for it, even with a count of 0: the server checks the count.
  bool (*hasEntry)(const ClientInfoManager&, int32_t id);
  int32_t Card::*slot, Card::*otherSlot;
  int32_t evolvesOverRarity;  // a card needs this many evolutions more than the gear's rarity
  int32_t (*gold)(int32_t rarity);
  int32_t (*costAdd)(int32_t id);

  /// The highest rarity that the card is evolved enough for.
  int32_t topRarity(const Card& card) const { return card.evolve - evolvesOverRarity; }
  /// Whether it conflicts with the card's own skills or its gear of the other kind.
  bool clashes(const Card& card, int32_t id) const;
  /// The card's cost in a deck with this gear instead of the one it has.
  int32_t costWith(const Card& card, int32_t id) const;
  /// Keeps the ids that are in the table and have the rarity `filter`, or any rarity if `filter` is
  /// `all`.
  std::vector<int32_t> filtered(std::vector<int32_t> ids, int32_t filter, int32_t all) const;
  /// Sorts by ascending rarity, then by descending section and ascending id.
  void sort(std::vector<int32_t>& ids) const;
};

extern const GearRules kInscriptionRules, kRuneRules;

/// Whether the card is evolved enough for the rune and has all its stars.
bool takesRune(const Card& card, const Gear& rune);

constexpr int32_t kTenBlessCount = 10;
/// The price of ten blessings in rubies, for the price factor of a VIP level.
int32_t tenBlessPrice(float factor);
int32_t tenBlessPrice(const RoleBase& base);

/// Whether the player may choose the card's inscription, and from which.
bool isLucky(const Card& card);
std::vector<int32_t> luckyInscriptions(const Card& card);

}  // namespace kelvara
