#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "config/ConfigManager.h"
#include "model/Role.h"

// What is asked about the cards and strategies of a collection.

namespace kelvara {

/// `CardSelectInfo::filter` for cards. A rarity is added to `Rarity`, a country to `Country`.
struct CardFilter {
  static constexpr int32_t Rarity = 0, Country = 5, Male = 9, Female = 10, All = 11;
};

/// A card without configuration passes none.
bool passesFilter(const Card& card, int32_t filter);

using CardSortKey = int64_t (ConfigManager::*)(const Card&) const;
/// Sort by falling key, and cards or strategies with the same key by rising unique id.
void sortCards(std::vector<Card>& cards, CardSortKey key = &ConfigManager::getCardSortId);
void sortStrategies(std::vector<Strategy>& strategies);

/// The skills with these ids that have a name to show.
std::vector<const SkillConfig*> namedSkills(const std::vector<int32_t>& ids);

// Whether a card has come to the end of one way of growing, as its detail shows it. Each evolution
// raises the top level. The rarest cards can evolve too, but their detail doesn't offer it.
bool cannotEvolve(const Card& card);
bool hasTopLevel(const Card& card);
bool hasAllStars(const Card& card);

int32_t bagCapacity(const RoleBase& player);

/// The level that the strategy asks for, while the player is below it.
std::optional<int32_t> lockingLevel(const Strategy& strategy, const RoleBase& player);
/// The gold that the strategy's next level costs.
int32_t strategyGrowupGold(const Strategy& strategy);
/// The key of the text that says why the strategy can't grow now, or null.
const char* whyStrategyCantGrow(const Strategy& strategy, const RoleBase& player);
/// The experience that the first nine picks give when they are used up.
int32_t strategySupplyExp(const Role& role, const std::vector<int64_t>& picks);

}  // namespace kelvara
