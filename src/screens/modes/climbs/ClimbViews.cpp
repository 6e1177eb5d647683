#include "screens/modes/climbs/ClimbViews.h"

#include <array>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

namespace {

constexpr int32_t kUnknownIcon = 1000;
constexpr const char* kUnknownName = "？？";

constexpr std::array kRewardsWithIcon{
    RewardType::Ginseng,        RewardType::Card,          RewardType::Pool,
    RewardType::Ganoderma,      RewardType::Token,         RewardType::CardPiece,
    RewardType::CardEvolvePill, RewardType::FestivalMoney, RewardType::Crystal};

/// A run knows only the enemy of its next floor, and forgets those that it has cleared.
std::optional<FloorSlot> runSlot(int32_t floor, int32_t cleared, const ClimbLevel* next) {
  if (floor <= cleared) return {};
  const std::string caption = strf("SMASH_FLOOR", floor);
  if (floor != cleared + 1 || !next) return FloorSlot{kUnknownIcon, caption};
  return FloorSlot{next->icon, caption, next->name, true, true};
}

}  // namespace

std::optional<FloorSlot> towerSlot(const Role& role, int32_t floor) {
  const TowerInfo* info = TowerInfoManager::instance().getTowerInfo(floor);
  if (!info) return {};
  const int32_t cleared = role.base.towerFloor;
  return FloorSlot{.icon = info->icon,
                   .caption = strf("TOWER_FLOOR", floor),
                   .name = info->name,
                   .hasPlate = true,
                   .hasButton = floor == cleared + 1,
                   .dimmed = floor <= cleared || !storyUnlock(role, info)};
}

std::optional<FloorSlot> smashSlot(const Role& role, int32_t floor) {
  const SmashInfo& run = role.smash;
  auto slot = runSlot(floor, run.floor, SmashManager::instance().getSmashLevel(run.levelId));
  if (slot && SmashManager::isHeadMasked(floor)) {
    slot->icon = kUnknownIcon;
    slot->name = kUnknownName;
  }
  return slot;
}

std::optional<FloorSlot> rogSlot(const Role& role, int32_t floor) {
  return runSlot(floor, role.rog.floor, RogManager::instance().getRogLevel(role.rog.levelId));
}

Keeper smashKeeper(const LevelEnemy& level, int32_t floor) {
  if (SmashManager::isHeadMasked(floor)) return {kUnknownName, kUnknownIcon};
  return {level.name, level.icon};
}

std::vector<CardLevelInfo> shownEnemies(const LevelEnemy& level, int32_t hidden) {
  std::vector<CardLevelInfo> cards = level.battle.cards;
  for (auto card = cards.rbegin(); card != cards.rend() && hidden > 0; ++card, --hidden)
    card->id = 0;
  return cards;
}

std::vector<GeneralRewardInfo> shownRewards(const RoleBase& base, const TowerInfo& next,
                                            const DateTime& now) {
  auto rewards = (isBelowBestFloor(base) ? repeatRewards(next, now) : next.firstReward).items;
  std::erase_if(rewards, [](const auto& each) { return !contains(kRewardsWithIcon, each.type); });
  return rewards;
}

CardSelectInfo blessingTask(const RogInfo& run, int32_t inscription) {
  CardSelectInfo task;
  for (const Card& card : run.cards) {
    task.candidates.insert(card.id);
    if (tables().getBlessConflict(card.id, card.stars, card.rune, inscription))
      task.disabled[card.id] = DisableReason::SameSkill;
  }

  for (const Deck& deck : run.decks) {
    const std::vector<Card> cards = run.cardsOf(deck);
    const int32_t over = tables().calcCost(cards) + common().getInscriptionCostAdd(inscription) -
                         RogManager::getRogPlayerCost(run.floor);
    for (const Card& card : cards) {
      const CardConfig* bare = tables().getCardConfig(card.id);
      if (!bare) continue;
      // The new inscription replaces the card's old one, and its cost.
      if (const int32_t excess = over - card.getCost() + bare->cost; excess > 0)
        task.disabled.try_emplace(card.id, DisableReason::with(DisableReason::OverCost, excess));
    }
  }
  return task;
}

}  // namespace kelvara
