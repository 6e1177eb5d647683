#pragma once

#include <string>

#include "config/LevelInfoManager.h"
#include "model/Role.h"

// What the weekday events and their campaigns allow and cost.

namespace kelvara {

int32_t dailyChances(const RoleBase& player, const WorkdayEventInfo& event);
int32_t chancesLeft(const Role& role, const WorkdayEventInfo& event);
/// Those that are left, of all, as a rich text.
std::string chancesText(const Role& role, const WorkdayEventInfo& event);

/// Free and without rewards for a campaign that has none.
CampaignFloor firstFloor(const CampaignInfo& campaign);
/// Past the last one when all are won.
int32_t getNextFloor(const Role& role, int32_t campaignId);
/// The same, but the last one when all are won.
int32_t getCurrentFloor(const Role& role, const CampaignInfo& campaign);
/// Those left today; -1 for a campaign that doesn't count them.
int32_t getResetCount(const Role& role, const CampaignInfo& campaign, const DateTime& now);

/// From 1; past the end for a campaign of another event.
int32_t positionIn(const WorkdayEventInfo& event, int32_t campaignId);
/// The fights that can be won at once for money: all that are left, once it was won by hand.
int32_t oneKeyChances(const Role& role, int32_t campaignId);
int32_t oneKeyPrice(const RoleBase& player, int32_t chances);

}  // namespace kelvara
