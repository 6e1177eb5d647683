#include "model/CardRules.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/GrowthRules.h"

namespace kelvara {

namespace {

constexpr int32_t kHighestEvolvingRarity = 4;
constexpr size_t kMostMaterials = 9;

/// Computes each key only once, since that takes several table lookups.
template <class Record>
void sortBy(std::vector<Record>& records, int64_t (ConfigManager::*key)(const Record&) const) {
  std::vector<std::pair<int64_t, Record>> keyed;
  for (const Record& record : records) keyed.emplace_back((tables().*key)(record), record);
  std::ranges::sort(keyed, [](const auto& a, const auto& b) {
    return a.first != b.first ? a.first > b.first : a.second.uid < b.second.uid;
  });
  std::ranges::transform(keyed, records.begin(), &std::pair<int64_t, Record>::second);
}

}  // namespace

bool passesFilter(const Card& card, int32_t filter) {
  const CardConfig* config = configOf(card);
  if (!config || filter < CardFilter::Rarity) return false;
  if (filter < CardFilter::Country) return config->rarity == filter - CardFilter::Rarity;
  if (filter < CardFilter::Male) return card.getCountry() == filter - CardFilter::Country;
  return filter == CardFilter::All ||
         filter == (card.isFemale() ? CardFilter::Female : CardFilter::Male);
}

void sortCards(std::vector<Card>& cards, CardSortKey key) { sortBy(cards, key); }

void sortStrategies(std::vector<Strategy>& strategies) {
  sortBy(strategies, &ConfigManager::getStrategySortId);
}

std::vector<const SkillConfig*> namedSkills(const std::vector<int32_t>& ids) {
  std::vector<const SkillConfig*> skills;
  for (const int32_t id : ids)
    if (const SkillConfig* skill = tables().getSkillConfig(id); skill && !skill->name.empty())
      skills.push_back(skill);
  return skills;
}

bool cannotEvolve(const Card& card) {
  const CardConfig* config = configOf(card);
  return !config || config->rarity > kHighestEvolvingRarity ||
         card.evolve >= common().MaxEvolveTimes;
}

bool hasTopLevel(const Card& card) {
  // The experience table may end before the level that the evolutions allow.
  return card.level >= card.getMaxLevel() || neededExp(card) < 1;
}

bool hasAllStars(const Card& card) {
  const CardConfig* config = configOf(card);
  return !config || card.stars >= config->maxStar;
}

int32_t bagCapacity(const RoleBase& player) { return vipOf(player).bag + player.extraCardBag; }

std::optional<int32_t> lockingLevel(const Strategy& strategy, const RoleBase& player) {
  // The table has no column of its own for the level: the number of pieces serves as both.
  const StrategyConfig* config = tables().getStrategyConfig(strategy.id);
  if (!config || config->piece <= player.level) return {};
  return config->piece;
}

int32_t strategyGrowupGold(const Strategy& strategy) {
  const StrategyConfig* config = tables().getStrategyConfig(strategy.id);
  if (!config) return 0;
  return common().getStrategyGrowupGold(
      config->rarity, tables().getStrategyExp(config->growType, strategy.level + 1));
}

const char* whyStrategyCantGrow(const Strategy& strategy, const RoleBase& player) {
  if (strategy.level >= player.level) return "STRATEGY_POWERUP_LEVEL_LIMIT";
  if (strategy.level >= tables().getStrategyMaxLevel()) return "E_STRATEGY_ALREADY_MAX_LEVEL";
  return nullptr;
}

int32_t strategySupplyExp(const Role& role, const std::vector<int64_t>& picks) {
  int32_t exp = 0;
  for (size_t i = 0; i < std::min(picks.size(), kMostMaterials); ++i)
    if (const Strategy* strategy = findIn(role.strategies, picks[i]))
      exp += tables().getStrategySupplyExp(strategy->id, strategy->level);
  return exp;
}

}  // namespace kelvara
