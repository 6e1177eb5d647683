#pragma once

#include <set>
#include <string>

#include "config/LevelInfoManager.h"
#include "model/Role.h"

// What the weekday events and their campaigns allow and cost.

namespace kelvara {

/// The ids of the two weekday events that have a page. A table may hold others.
constexpr int32_t kSilverEvent = 0, kExperienceEvent = 6;

int32_t dailyChances(const RoleBase& player, const WorkdayEventInfo& event);
int32_t chancesLeft(const Role& role, const WorkdayEventInfo& event);
/// The chances left and the day's total, as text.
std::string chancesText(const Role& role, const WorkdayEventInfo& event);
/// The ids of the weekday events with a page that run now and have a chance left.
std::set<int32_t> playableEvents(const Role& role);

/// For a campaign without floors, an empty one that costs and gives nothing.
CampaignFloor firstFloor(const CampaignInfo& campaign);
/// The floor to fight next, from 0; past the last one when all are won.
int32_t getNextFloor(const Role& role, int32_t campaignId);
/// The floor to fight next, but the last one when all are won.
int32_t getCurrentFloor(const Role& role, const CampaignInfo& campaign);
/// The resets left today; -1 for a campaign that doesn't count them.
int32_t getResetCount(const Role& role, const CampaignInfo& campaign, const DateTime& now);

/// The campaign's place in the event, from 1; past the last one for a campaign of another event.
int32_t positionIn(const WorkdayEventInfo& event, int32_t campaignId);
/// How many fights the player can win by paying instead of fighting: all chances left, if they have
/// won this campaign or a later one of the event.
int32_t oneKeyChances(const Role& role, int32_t campaignId);
int32_t oneKeyPrice(const RoleBase& player, int32_t chances);

}  // namespace kelvara
