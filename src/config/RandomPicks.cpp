#include <algorithm>

#include "base/Lookup.h"
#include "base/Random.h"
#include "config/CardPool.h"
#include "config/ConfigManager.h"
#include "model/BattleRandInfo.h"

namespace kelvara {

namespace {

// With these a conjuring skill accepts any country, rarity or sex.
constexpr int32_t kAnyCountry = 4, kAnyRarity = 4, kAnySex = 2;
constexpr int32_t kFemale = 1;
/// From this value on, a skill's country is the type of a card pool.
constexpr int32_t kFirstPool = 10;
/// Without a pool, only cards with lower ids can be chosen.
constexpr int32_t kFirstSpecialCard = 300;
constexpr int32_t kHighestConjuredRarity = 4;

std::vector<int32_t> pick(int32_t n, std::vector<int32_t> pool,
                          const std::vector<int32_t>& exclude = {}) {
  if (n <= 0) return {};
  if (n >= std::ssize(pool)) return pool;
  std::shuffle(pool.begin(), pool.end(), Random::instance().generator());
  std::erase_if(pool, [&](int32_t id) { return contains(exclude, id); });
  if (n < std::ssize(pool)) pool.resize(n);
  return pool;
}

bool canConjure(const CardConfig& card, int32_t country, int32_t rarityType, int32_t sex) {
  if (card.id >= kFirstSpecialCard) return false;
  if (card.rarity < 1 || card.rarity > kHighestConjuredRarity) return false;
  if (country != kAnyCountry && country != card.country) return false;
  // Skills count rarities from the highest down.
  if (rarityType != kAnyRarity && rarityType != kHighestConjuredRarity - card.rarity) return false;
  if (sex != kAnySex && (sex == kFemale) != card.female) return false;
  return !CardPool::instance().isAbandonCard(card.id);
}

}  // namespace

int32_t ConfigManager::getBattleRandomCard(const Roll& roll, int32_t country, int32_t rarityType,
                                           int32_t sex) const {
  if (!roll) return 0;
  std::vector<int32_t> ids;
  if (country >= kFirstPool) {
    ids = CardPool::instance().getConjureCards(country);
    std::erase_if(ids, [&](int32_t id) { return !getCardConfig(id); });
  } else {
    for (const CardConfig& card : tables_.cards)
      if (canConjure(card, country, rarityType, sex)) ids.push_back(card.id);
    std::sort(ids.begin(), ids.end());
  }
  return ids.empty() ? 0 : ids[placeOfRoll(roll(), ids.size())];
}

std::vector<int32_t> ConfigManager::getRogRandomCard(int32_t n, const std::vector<int32_t>& exclude,
                                                     int32_t poolType) const {
  return pick(n, CardPool::instance().getRogCards(poolType), exclude);
}

std::vector<int32_t> ConfigManager::getRogRandomInscription(int32_t n, int32_t poolKey) const {
  return pick(n, valueOr(findIn(tables_.rogInscriptions, poolKey)));
}

}  // namespace kelvara
