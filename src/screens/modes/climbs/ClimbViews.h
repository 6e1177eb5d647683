#pragma once

#include <optional>
#include <string>
#include <vector>

#include "model/CardSelectInfo.h"
#include "model/ClimbRules.h"

// What the screens of the climbs show, worked out from the player's records.

namespace kelvara {

/// One floor on the picture of a climb.
struct FloorSlot {
  int32_t icon = 0;  // the card whose figure stands there
  std::string caption, name = {};
  bool hasPlate = false, hasButton = false, dimmed = false;
};

// What stands on a floor; nothing for a place that stays empty.
std::optional<FloorSlot> towerSlot(const Role& role, int32_t floor);
std::optional<FloorSlot> smashSlot(const Role& role, int32_t floor);
std::optional<FloorSlot> rogSlot(const Role& role, int32_t floor);

/// Who waits on a floor, as far as the player may know.
struct Keeper {
  std::string name;
  int32_t icon = 0;
};
Keeper smashKeeper(const LevelEnemy& level, int32_t floor);

/// The enemy's cards, of which the last `hidden` have the id 0.
std::vector<CardLevelInfo> shownEnemies(const LevelEnemy& level, int32_t hidden);
/// The rewards of the tower's next floor that get an icon.
std::vector<GeneralRewardInfo> shownRewards(const RoleBase& base, const TowerInfo& next,
                                            const DateTime& now);

/// The picker's task for an inscription: all cards of the run, and why some can't take it.
CardSelectInfo blessingTask(const RogInfo& run, int32_t inscription);

}  // namespace kelvara
