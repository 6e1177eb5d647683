#pragma once

#include "config/ConfigManager.h"
#include "config/SmashRog.h"
#include "config/TowerInfo.h"
#include "model/Role.h"

// Rules of the tower, smash and rog that the screens and the local server share.

namespace kelvara {

/// The `runState` of a run that is over: smash needs a reset, rog a reset or a restart.
constexpr int32_t kRunOver = 1;

/// The floor above the last one cleared in this climb; null at the top.
const TowerInfo* nextTowerFloor(const RoleBase& base);
/// Whether the story level that unlocks the floor is cleared. False for null.
bool storyUnlock(const Role& role, const TowerInfo* floor);
/// Whether an earlier climb has cleared the next floor.
inline bool isBelowBestFloor(const RoleBase& base) { return base.towerFloor < base.towerTopFloor; }
int32_t towerResetsLeft(const RoleBase& base, const DateTime& now);
/// What a floor gives when it is cleared once more.
const GeneralRewards& repeatRewards(const TowerInfo& floor, const DateTime& now);
/// How many floors the player can quick-clear at once, if all cost as much as the next one.
int32_t quickClearCount(const RoleBase& base, const TowerInfo& next);

/// Whether the climb is open now; never when it has no configuration.
bool isInProggress(const Climb& climb, const DateTime& now);
/// Whether the next floor is cleared at once instead of fought.
bool canExplore(const SmashInfo& run);

/// Whether the run has reached the floors that cost festival money, and has not paid.
bool needsEventPay(const RogInfo& run);
/// Whether the floor offers cards, and not inscriptions.
inline bool isCardFloor(const RogInfo& run) { return RogManager::getRogItemType(run.floor) == 0; }
/// A card as the run lends it on the current floor.
Card lentCard(const RogInfo& run, int32_t cardId, int32_t inscription = 0);
int32_t rogDeckCount(const Role& role);

}  // namespace kelvara
