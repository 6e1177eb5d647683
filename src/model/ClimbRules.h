#pragma once

#include "config/ConfigManager.h"
#include "config/SmashRog.h"
#include "config/TowerInfo.h"
#include "model/Role.h"

// The rules of the tower, smash and rog that hold for the screens and the server alike.

namespace kelvara {

/// The `runState` of a smash or rog run that must be reset before anything else.
constexpr int32_t kRunOver = 1;

/// The floor above the last one cleared in this climb; null at the top.
const TowerInfo* nextTowerFloor(const RoleBase& base);
/// Whether the floor's level of the story is cleared. False for no floor.
bool storyUnlock(const Role& role, const TowerInfo* floor);
/// Whether an earlier climb has cleared the next floor.
inline bool isBelowBestFloor(const RoleBase& base) { return base.towerFloor < base.towerTopFloor; }
int32_t towerResetsLeft(const RoleBase& base, const DateTime& now);
/// What a floor gives when it is cleared once more.
const GeneralRewards& repeatRewards(const TowerInfo& floor, const DateTime& now);
/// How many floors one quick clear can take, if all cost what the next one does.
int32_t quickClearCount(const RoleBase& base, const TowerInfo& next);

/// Whether the week's event is open. One without a record never is.
bool isInProggress(const Climb& climb, const DateTime& now);
/// Whether the next floor is cleared at once instead of fought.
bool canExplore(const SmashInfo& run);

/// Whether the run has reached the floors that cost festival money, and has not paid.
bool needsEventPay(const RogInfo& run);
/// Whether the floor offers cards, and not inscriptions.
inline bool isCardFloor(const RogInfo& run) { return RogManager::getRogItemType(run.floor) == 0; }
/// A card as the run lends it on its present floor.
Card lentCard(const RogInfo& run, int32_t cardId, int32_t inscription = 0);
int32_t rogDeckCount(const Role& role);

}  // namespace kelvara
