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

/// The inscription, and the rune, whose skill the server rolls when it is put on a card.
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
  /// Whether the player has an entry for it, even a used up one, which the server refuses.
  bool (*hasEntry)(const ClientInfoManager&, int32_t id);
  int32_t Card::*slot, Card::*otherSlot;
  int32_t evolvesOverRarity;  // a card needs the rarity and this many evolutions
  int32_t (*gold)(int32_t rarity);
  int32_t (*costAdd)(int32_t id);

  /// The highest rarity that the card is evolved enough for.
  int32_t topRarity(const Card& card) const { return card.evolve - evolvesOverRarity; }
  /// Whether it conflicts with the card's own skills or its gear of the other kind.
  bool clashes(const Card& card, int32_t id) const;
  /// The card's cost in a deck with this gear in place of the one it has.
  int32_t costWith(const Card& card, int32_t id) const;
  /// The ids that the table has with the rarity `filter`, or with any when that is `all`.
  std::vector<int32_t> filtered(std::vector<int32_t> ids, int32_t filter, int32_t all) const;
  /// The commonest first, then by falling section and rising id.
  void sort(std::vector<int32_t>& ids) const;
};

extern const GearRules kInscriptionRules, kRuneRules;

/// Whether the card is evolved enough for the rune and has all its stars.
bool takesRune(const Card& card, const Gear& rune);

constexpr int32_t kTenBlessCount = 10;
/// The price of ten blessings in money, by the factor of a VIP level.
int32_t tenBlessPrice(float factor);
int32_t tenBlessPrice(const RoleBase& base);

/// Whether the card may choose its inscription, and out of what.
bool isLucky(const Card& card);
std::vector<int32_t> luckyInscriptions(const Card& card);

}  // namespace kelvara
