#include "model/GrowthRules.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "base/Lookup.h"
#include "config/SmeltingInfo.h"
#include "config/Tables.h"
#include "model/CardRules.h"

namespace kelvara {

namespace {

constexpr int32_t kHighestPlainRarity = 2;
constexpr int32_t kPieceKinds = 500;  // only cards with lower ids are listed

bool isExperience(const Card& card) { return configOf(card)->type == CardConfig::Experience; }

bool isPlain(const Card& card) {
  return rarityOf(card) <= kHighestPlainRarity && card.stars <= 1 && card.level <= 1;
}

auto cardsort(const Card& card) {
  return std::tuple(!isExperience(card), rarityOf(card), card.getCountry(), card.stars, card.level,
                    card.id, card.uid);
}

auto CardPieceSort(const CardPiece& piece) {
  const CardConfig& config = *tables().getCardConfig(piece.id);
  return std::tuple(piece.count < piecesNeeded(piece.id), -config.rarity, config.country, piece.id);
}

std::optional<int32_t> growthResetCost(const Card& card) {
  if (!configOf(card)) return {};
  return common().getResetCardGrowCost(card.evolve + 1);
}

std::optional<int32_t> blessResetCost(const Card& card) {
  const InscriptionConfig* config = tables().getInscriptionConfig(card.inscription);
  if (!config) return {};
  return common().getResetCardBlessCost(config->rarity);
}

std::optional<int32_t> enchantResetCost(const Card& card) {
  const RuneConfig* config = tables().getRuneConfig(card.rune);
  if (!config) return {};
  return common().getResetCardEnchantCost(config->rarity);
}

}  // namespace

int32_t rarityOf(const Card& card) {
  const CardConfig* config = configOf(card);
  return config ? config->rarity : 0;
}

int32_t highestRarity(const std::vector<Card>& cards) {
  int32_t highest = 0;
  for (const Card& card : cards) highest = std::max(highest, rarityOf(card));
  return highest;
}

int32_t supplyExp(const Card& card) {
  return tables().getCardSupplyExp(card.id, card.level, card.stars);
}

int32_t neededExp(const Card& card) { return tables().getCardExpByCardId(card.id, card.level).exp; }

Card fed(Card card, int32_t exp) {
  while (exp > 0 && !hasTopLevel(card)) {
    const int32_t lacking = neededExp(card) - card.exp;
    if (exp < lacking) {
      card.exp += exp;
      break;
    }
    exp -= lacking;
    ++card.level;
    card.exp = 0;
  }
  return card;
}

bool isMaterial(const Role& role, const Card& card) {
  return isSpare(role, card) && (isExperience(card) || isPlain(card));
}

std::vector<int64_t> oneKeyMaterials(const Role& role, const Card& mother) {
  std::vector<Card> candidates;
  for (const auto& [uid, card] : role.cards)
    if (uid != mother.uid && isMaterial(role, card)) candidates.push_back(card);
  std::ranges::sort(candidates, {}, cardsort);

  std::vector<int64_t> picks;
  Card grown = mother;
  for (const Card& card : candidates) {
    picks.push_back(card.uid);
    grown = fed(grown, supplyExp(card));
    if (hasTopLevel(grown) || std::ssize(picks) == kMaterialSlots) break;
  }
  return picks;
}

bool hasAllEvolutions(const Card& card) { return card.evolve >= common().MaxEvolveTimes; }

CardEvolveConfig evolvePrice(const Card& card) {
  CardEvolveConfig price;
  tables().getCardEvolveConfig(rarityOf(card), card.evolve, price);
  return price;
}

int32_t starsAfter(const Card& mother, const Card& son) {
  const CardConfig* config = configOf(mother);
  return config ? std::min(mother.stars + son.stars, config->maxStar) : mother.stars;
}

int32_t starUpGold(const Card& mother, const Card& son) {
  return common().getComposeGold(rarityOf(mother), mother.stars, starsAfter(mother, son));
}

bool starUpClashes(const Card& mother, const Card& son) {
  return mother.inscription != 0 && tables().getBlessConflict(mother.id, starsAfter(mother, son),
                                                              mother.rune, mother.inscription);
}

std::set<int64_t> starUpMothers(const Role& role) {
  std::map<int32_t, std::vector<int64_t>> byKind;
  for (const auto& [uid, card] : role.cards)
    if (!hasAllStars(card)) byKind[card.id].push_back(uid);
  std::set<int64_t> mothers;
  for (const auto& [kind, uids] : byKind)
    if (uids.size() > 1) mothers.insert(uids.begin(), uids.end());
  return mothers;
}

bool isSpare(const Role& role, const Card& card) {
  return configOf(card) && !card.locked && !role.decks.isCardInDecks(card.uid);
}

SaleYield saleYield(const std::vector<Card>& cards) {
  SaleYield yield;
  for (const Card& card : cards) {
    const CardConfig* config = configOf(card);
    if (!config) continue;
    yield.gold += config->getSellGold(card.stars);
    yield.token += SmeltingInfo::instance().getCardSmeltingValue(card.id, card.stars);
  }
  return yield;
}

int32_t inscriptionYield(int32_t id) {
  const InscriptionConfig* config = tables().getInscriptionConfig(id);
  return config ? common().getInscriptionSellAdd(config->rarity) : 0;
}

bool isSellableInscription(int32_t id) {
  const InscriptionConfig* config = tables().getInscriptionConfig(id);
  return id != 0 && config && config->rarity <= common().MinInscriptionSellRare;
}

bool hasGear(const Card& card) { return card.inscription != 0 || card.rune != 0; }

constinit const ResetRule kGrowthReset{
    .applies = [](const Card& card) { return card.level > 1 || card.evolve > 0; },
    .cost = growthResetCost,
    .needsBareCard = true};
constinit const ResetRule kBlessReset{
    .applies = [](const Card& card) { return card.inscription > 0; }, .cost = blessResetCost};
constinit const ResetRule kEnchantReset{.applies = [](const Card& card) { return card.rune > 0; },
                                        .cost = enchantResetCost};

int32_t piecesNeeded(int32_t cardId) {
  const CardConfig* config = tables().getCardConfig(cardId);
  return config ? common().getCardPieceNeed(config->rarity) : 0;
}

std::vector<CardPiece> listedPieces(const Role& role, int32_t filter) {
  std::vector<CardPiece> pieces;
  for (int32_t id = 0; id < kPieceKinds; ++id)
    if (piecesNeeded(id) > 0 && tables().getCardConfig(id)->type == CardConfig::Normal &&
        passesFilter({.id = id}, filter))
      pieces.push_back({id, countOf(role.cardPieces, id)});
  std::ranges::sort(pieces, {}, CardPieceSort);
  return pieces;
}

}  // namespace kelvara
