#include "config/CardConfig.h"

#include "base/Lookup.h"
#include "config/ConfigManager.h"
#include "config/Growth.h"
#include "config/XmlTable.h"
#include "model/Card.h"

namespace kelvara {

namespace {

/// A key that sorts by rarity, then by country, then by `rank`. Rarity 5 comes below 1 to 4.
int64_t sortId(const CardConfig& config, const Card& card, int64_t rank) {
  if (config.rarity == 5) return int64_t{10} * config.id;
  return int64_t{8'000'000} * config.rarity + int64_t{800'000} * (3 - card.getCountry()) +
         800 * rank + int64_t{80} * card.stars + card.level;
}

/// The key for a list of cards to use up: first those of type `fodder`, then normal cards, with low
/// ids first among equals, and last other fodder.
int64_t fodderSortId(const CardConfig* config, const Card& card, CardConfig::Type fodder) {
  if (!config) return 0;
  if (config->type == fodder) return int64_t{400'000} * config->id + 2'000'000'000;
  return config->type == CardConfig::Normal ? sortId(*config, card, 999 - config->id) : config->id;
}

int32_t expOf(const CardExp& step) { return step.exp; }

}  // namespace

void CardConfig::read(const XmlElement& row) {
  row("Name", name, "desc", description, "ID", id, "shili", country, "Rare", rarity, "Pre", wait,
      "cost", cost, "AT", attack, "HP", hp, "APL", attackPerLevel, "HPL", hpPerLevel, "Prefession",
      profession, "growexp", growType, "gold", gold, "exp", exp, "maxstar", maxStar, "picID",
      pictureId, "SpineId", animationId, "type", type, "Female", female);
  constexpr const char* kLists[] = {"Skills_1", "Skills_2", "Skills_3", "Skills_4", "Skills_5"};
  for (int star = 0; star < 5; ++star) {
    fill(skills[star], row.child(kLists[star]).children(), "ID");
    std::erase(skills[star], 0);
  }
}

void ConfigManager::loadCardConfig(std::string_view path) {
  const auto document = util::load_pugixml(path);
  refill(tables_.cards, XmlElement(document->child("CardRoot")).children());
  indexCards();
}

void ConfigManager::loadCardEvolveConfig(std::string_view path) {
  refill(tables_.evolvePrices, XmlFile(path).children("Rare"), "value", replaceWithLast,
         listOf("Price"));
}

void ConfigManager::loadCardExp(std::string_view path) {
  refill(tables_.cardExp, XmlFile(path).children("GrowType"), "type", replaceWithLast,
         listOf("Level"));
}

const CardConfig* ConfigManager::getCardConfig(int32_t id) const {
  const auto place = cardPlaces_.find(id);
  return place == cardPlaces_.end() ? nullptr : &tables_.cards[place->second];
}

int32_t ConfigManager::getCardPower(const Card& card) const {
  const CardConfig* config = getCardConfig(card.id);
  if (!config || config->type != CardConfig::Normal) return 0;
  return 2 * card.getAttackBase() + card.getHPBase() / 2 +
         (card.stars * 100 + 250) * config->rarity;
}

int64_t ConfigManager::getCardSortId(const Card& card) const {
  const CardConfig* config = getCardConfig(card.id);
  if (!config) return 0;
  return config->type == CardConfig::Normal ? sortId(*config, card, config->id) : config->id;
}

int64_t ConfigManager::getCardExpSortId(const Card& card) const {
  return fodderSortId(getCardConfig(card.id), card, CardConfig::Experience);
}

int64_t ConfigManager::getCardGoldSortId(const Card& card) const {
  return fodderSortId(getCardConfig(card.id), card, CardConfig::Gold);
}

int32_t ConfigManager::calcCost(const std::vector<Card>& cards) const {
  int32_t cost = 0;
  for (const Card& card : cards) cost += card.getCost();
  return cost;
}

bool ConfigManager::getCardEvolveConfig(int32_t rarity, int32_t step, CardEvolveConfig& out) const {
  return copyTo(out, findAt(tables_.evolvePrices, rarity, step));
}

void ConfigManager::getTotalEvolves(const Card& card, std::vector<CardEvolveConfig>& out) const {
  const CardConfig* config = getCardConfig(card.id);
  CardEvolveConfig price;
  for (int32_t i = 0; config && i < card.evolve; ++i) {
    if (!getCardEvolveConfig(config->rarity, i, price)) return;
    out.push_back(price);
  }
}

CardExp ConfigManager::getCardExp(int32_t growType, int32_t level) const {
  return growthAt(tables_.cardExp, growType, level);
}

CardExp ConfigManager::getCardExpByCardId(int32_t cardId, int32_t level) const {
  const CardConfig* config = getCardConfig(cardId);
  return config ? getCardExp(config->growType, level) : CardExp{};
}

int32_t ConfigManager::getCardSupplyExp(int32_t cardId, int32_t level, int32_t count) const {
  const CardConfig* config = getCardConfig(cardId);
  if (!config) return 0;
  return count * config->exp + halfOf(growthTo(tables_.cardExp, config->growType, level, expOf));
}

int32_t ConfigManager::getCardTotalExp(const Card& card) const {
  const CardConfig* config = getCardConfig(card.id);
  if (!config) return 0;
  return growthTo(tables_.cardExp, config->growType, card.level, expOf) + card.exp;
}

}  // namespace kelvara
