#include "model/CampaignRules.h"

#include "base/Format.h"
#include "base/Truncate.h"
#include "config/Tables.h"
#include "config/TextStrings.h"

namespace kelvara {

int32_t dailyChances(const RoleBase& player, const WorkdayEventInfo& event) {
  return std::max(event.chance, vipOf(player).eventChance);
}

int32_t chancesLeft(const Role& role, const WorkdayEventInfo& event) {
  const DailyEventProcess* progress = findIn(role.dailyEventProgress, event.weid);
  return progress ? progress->chancesLeft : dailyChances(role.base, event);
}

std::string chancesText(const Role& role, const WorkdayEventInfo& event) {
  return printfText(TextStrings::getString("RESIDUE_CHANCE"),
                    fmt::format("{}/{}", chancesLeft(role, event), dailyChances(role.base, event)));
}

std::set<int32_t> playableEvents(const Role& role) {
  std::set<int32_t> playable;
  for (const int32_t id : {kSilverEvent, kExperienceEvent}) {
    const WorkdayEventInfo* event = LevelInfoManager::instance().getWorkdayEventInfo(id);
    if (event && event->windows.isIn(DateTime::now().getWeekHour()) &&
        chancesLeft(role, *event) > 0)
      playable.insert(id);
  }
  return playable;
}

CampaignFloor firstFloor(const CampaignInfo& campaign) {
  return valueOr(findAt(campaign.floors, 0));
}

int32_t getNextFloor(const Role& role, int32_t campaignId) {
  return std::max<int32_t>(valueOr(findIn(role.campaignProgress, campaignId)).nextFloor, 0);
}

int32_t getCurrentFloor(const Role& role, const CampaignInfo& campaign) {
  const auto last = static_cast<int32_t>(std::ssize(campaign.floors)) - 1;
  return std::min(getNextFloor(role, campaign.id), last);
}

int32_t getResetCount(const Role& role, const CampaignInfo& campaign, const DateTime& now) {
  if (campaign.daycount < 1) return -1;
  const CampaignProcess progress = valueOr(findIn(role.campaignProgress, campaign.id));
  return campaign.daycount - (DateTime::isSameDay(progress.time, now) ? progress.resetsUsed : 0);
}

int32_t positionIn(const WorkdayEventInfo& event, int32_t campaignId) {
  return static_cast<int32_t>(std::ranges::find(event.campaigns, campaignId) -
                              event.campaigns.begin()) +
         1;
}

int32_t oneKeyChances(const Role& role, int32_t campaignId) {
  const WorkdayEventInfo* event =
      LevelInfoManager::instance().getCurrentWorkdayEventInfo(campaignId);
  const DailyEventProcess* progress =
      event ? findIn(role.dailyEventProgress, event->weid) : nullptr;
  return progress && progress->unlockedCount >= positionIn(*event, campaignId)
             ? progress->chancesLeft
             : 0;
}

int32_t oneKeyPrice(const RoleBase& player, int32_t chances) {
  const auto full = static_cast<float>(common().OneKeyEventCost * chances);
  return trunc32(full * vipOf(player).oneKey);
}

}  // namespace kelvara
