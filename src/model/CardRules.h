#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "config/ConfigManager.h"
#include "model/Role.h"

// Filters, sorting and limits for the player's cards and strategies.

namespace kelvara {

/// Values of `CardSelectInfo::filter` for cards. Add a rarity or a country to the first two.
struct CardFilter {
  static constexpr int32_t Rarity = 0, Country = 5, Male = 9, Female = 10, All = 11;
};

/// A card without configuration passes none.
bool passesFilter(const Card& card, int32_t filter);

using CardSortKey = int64_t (ConfigManager::*)(const Card&) const;
/// Sort by descending key, then by ascending unique id.
void sortCards(std::vector<Card>& cards, CardSortKey key = &ConfigManager::getCardSortId);
void sortStrategies(std::vector<Strategy>& strategies);

/// The skills with these ids that have a name to show.
std::vector<const SkillConfig*> namedSkills(const std::vector<int32_t>& ids);

// Whether a card can't evolve, rise in level or gain stars any more, as its detail popup shows it.
// Each evolution raises the top level. The rarest cards can evolve too, but the popup doesn't offer
// it.
bool cannotEvolve(const Card& card);
bool hasTopLevel(const Card& card);
bool hasAllStars(const Card& card);

int32_t bagCapacity(const RoleBase& player);

/// The level that the strategy requires, if the player is still below it.
std::optional<int32_t> lockingLevel(const Strategy& strategy, const RoleBase& player);
/// The gold that the strategy's next level costs.
int32_t strategyGrowupGold(const Strategy& strategy);
/// The key of the text that says why the strategy can't grow now, or null.
const char* whyStrategyCantGrow(const Strategy& strategy, const RoleBase& player);
/// The experience that the first nine picks give when they are used up.
int32_t strategySupplyExp(const Role& role, const std::vector<int64_t>& picks);

}  // namespace kelvara
