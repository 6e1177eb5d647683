#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "config/CardConfig.h"
#include "model/Role.h"

// How cards grow, and what that costs. Cards are named by unique id.

namespace kelvara {

/// 0 without a configuration.
int32_t rarityOf(const Card& card);
int32_t highestRarity(const std::vector<Card>& cards);

// --- Levels

constexpr int kMaterialSlots = 9;

/// The experience that the card gives when it is used up.
int32_t supplyExp(const Card& card);
/// The experience from the card's level to the next.
int32_t neededExp(const Card& card);
/// The card after it has received `exp`. What goes beyond the top level is lost.
Card fed(Card card, int32_t exp);
/// Whether the card is material for others, one that the player won't miss.
bool isMaterial(const Role& role, const Card& card);
/// The materials that one tap picks: experience cards, then plain ones that never grew, the lowest
/// rarity first, until the slots are full or `mother` would reach its top level.
std::vector<int64_t> oneKeyMaterials(const Role& role, const Card& mother);

// --- Evolutions

bool hasAllEvolutions(const Card& card);
/// The price of the next evolution; all 0 beyond the table.
CardEvolveConfig evolvePrice(const Card& card);

// --- Stars

int32_t starsAfter(const Card& mother, const Card& son);
int32_t starUpGold(const Card& mother, const Card& son);
/// Whether the mother's inscription excludes a skill that the new stars would bring.
bool starUpClashes(const Card& mother, const Card& son);
/// The cards that lack stars, if the player has at least two such cards of the same kind.
std::set<int64_t> starUpMothers(const Role& role);

// --- Sales and resets

/// Whether the card is in no deck and not locked.
bool isSpare(const Role& role, const Card& card);

struct SaleYield {
  int32_t gold = 0, token = 0;
};
SaleYield saleYield(const std::vector<Card>& cards);
/// The crystals that an inscription brings when it is sold.
int32_t inscriptionYield(int32_t id);
bool isSellableInscription(int32_t id);

/// Whether it carries an inscription or a rune.
bool hasGear(const Card& card);

/// The rules for undoing one kind of a card's growth.
struct ResetRule {
  bool (*applies)(const Card&);
  /// The price in crystals; nothing when the card or gear isn't in the tables.
  std::optional<int32_t> (*cost)(const Card&);
  bool needsBareCard = false;  // one in no deck and without gear
};
extern const ResetRule kGrowthReset, kBlessReset, kEnchantReset;

// --- Pieces

/// 0 for a kind that is not made of pieces.
int32_t piecesNeeded(int32_t cardId);
/// Every kind that is made of pieces and passes the `CardFilter`, with the number of pieces held.
/// Those with enough pieces come first, then the rarer ones, then by country and id.
std::vector<CardPiece> listedPieces(const Role& role, int32_t filter);

}  // namespace kelvara
