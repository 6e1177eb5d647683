#include <algorithm>
#include <random>

#include "config/CardPool.h"
#include "config/ConfigManager.h"

namespace kelvara {

namespace {

void shuffle(std::vector<int32_t>& ids) {
  std::shuffle(ids.begin(), ids.end(), std::mt19937(std::random_device("/dev/urandom")()));
}

bool canConjure(const CardConfig& card, int32_t country, int32_t rarityType, int32_t sex) {
  if (card.id >= 300 || card.rarity < 1 || card.rarity > 4) return false;
  if (country != 4 && country != card.country) return false;
  if (rarityType != 4 && rarityType != 4 - card.rarity) return false;
  if (sex != 2 && (sex == 1) != card.female) return false;
  return !CardPool::instance().isAbandonCard(card.id);
}

}  // namespace

int32_t ConfigManager::getBattleRandomCard(const Roll& roll, int32_t country, int32_t rarityType,
                                           int32_t sex) const {
  if (!roll) return 0;
  std::vector<int32_t> ids;
  if (country > 9) {
    ids = CardPool::instance().getConjureCards(country);
    std::erase_if(ids, [&](int32_t id) { return !getCardConfig(id); });
  } else {
    for (const CardConfig& card : tables_.cards)
      if (canConjure(card, country, rarityType, sex)) ids.push_back(card.id);
    std::sort(ids.begin(), ids.end());
  }
  return ids.empty() ? 0 : ids[static_cast<uint32_t>(roll()) % ids.size()];
}

std::vector<int32_t> ConfigManager::getRogRandomCard(int32_t n, const std::vector<int32_t>& exclude,
                                                     int32_t poolType) const {
  if (n <= 0) return {};
  std::vector<int32_t> pool = CardPool::instance().getRogCards(poolType);
  if (static_cast<size_t>(n) >= pool.size()) return pool;
  shuffle(pool);
  std::erase_if(pool, [&](int32_t id) {
    return std::find(exclude.begin(), exclude.end(), id) != exclude.end();
  });
  if (pool.size() > static_cast<size_t>(n)) pool.resize(n);
  return pool;
}

std::vector<int32_t> ConfigManager::getRogRandomInscription(int32_t n, int32_t poolKey) const {
  const auto found = tables_.rogInscriptions.find(poolKey);
  if (n <= 0 || found == tables_.rogInscriptions.end()) return {};
  std::vector<int32_t> pool = found->second;
  if (static_cast<size_t>(n) >= pool.size()) return pool;
  shuffle(pool);
  pool.resize(n);
  return pool;
}

}  // namespace kelvara
