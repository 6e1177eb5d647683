#include "server/answers/CampaignAnswers.h"

#include "config/LevelInfoManager.h"
#include "config/StageConfig.h"
#include "model/CampaignRules.h"
#include "net/messages/CampaignMessages.h"
#include "server/Battles.h"
#include "server/Calendar.h"

// The campaigns of the weekday events, and the stages for VIP players.

namespace kelvara {

DailyEventProcess& todaysProgress(GameWorld& world, const WorkdayEventInfo& event) {
  DailyEventProcess& progress = world.role().dailyEventProgress[event.weid];
  progress.id = event.weid;
  if (!DateTime::isSameDay(progress.time, world.now()))
    progress.chancesLeft = dailyChances(world.base(), event);
  return progress;
}

namespace {

// --- Campaigns

/// Also notes the time, without which `todaysProgress` would grant the day's chances again.
void useChances(GameWorld& world, DailyEventProcess& progress, int32_t count) {
  progress.chancesLeft -= count;
  progress.time = world.now();
}

/// Every day begins on the first floor.
CampaignProcess progressOf(GameWorld& world, int32_t campaign) {
  CampaignProcess progress = valueOr(findIn(world.role().campaignProgress, campaign));
  if (isNewDay(world, progress.time)) progress = {.id = campaign, .time = progress.time};
  return progress;
}

LevelEnemy enemyOf(const CampaignFloor& floor) {
  return {.name = floor.name,
          .icon = floor.icon,
          .level = floor.lv,
          .HP = floor.hp,
          .StrategyID = floor.StrategyID,
          .StrategyLevel = floor.StrategyLevel,
          .AI = floor.AI,
          .battle = {floor.cards}};
}

/// The token is the index of the floor.
void startCampaign(GameWorld& world, const MessageCampaignStart& request,
                   MessageReturnCampaignStart& reply) {
  const LevelInfoManager& tables = LevelInfoManager::instance();
  const CampaignInfo* campaign = tables.getCampaignInfo(request.campaign);
  const WorkdayEventInfo* event = tables.getCurrentWorkdayEventInfo(request.campaign);
  if (!campaign || !event) refuse("E_LEVEL_ERROR"_code);
  if (!event->windows.isIn(world.now().getWeekHour())) refuse("E_NOT_OPENED"_code);
  if (todaysProgress(world, *event).chancesLeft < 1) refuse("E_BATTLE_CHANCE_NOT_ENOUGH"_code);
  reply.token = progressOf(world, request.campaign).nextFloor;
  const CampaignFloor* floor = findAt(campaign->floors, reply.token);
  if (!floor) refuse("E_CAMPAIGN_NEED_RESET"_code);
  pay(world, RewardType::AP, floor->ap);
  beginBattle(world, request, reply, sideOf(enemyOf(*floor), campaign->AI),
              {request.campaign, reply.token});
}

/// The reply has no room for a new floor, so the campaign stays on the one that the client knows.
void endCampaign(GameWorld& world, const MessageCampaignEnd& request,
                 MessageReturnCampaignEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.campaign, request.token});
  const LevelInfoManager& tables = LevelInfoManager::instance();
  const CampaignInfo& campaign = *tables.getCampaignInfo(request.campaign);
  const WorkdayEventInfo& event = *tables.getCurrentWorkdayEventInfo(request.campaign);
  DailyEventProcess& progress = todaysProgress(world, event);
  GeneralRewards rewards;
  if (fought.won) {
    rewards = campaign.floors[request.token].reward;
    useChances(world, progress, 1);
    progress.unlockedCount = std::max(progress.unlockedCount, positionIn(event, campaign.id));
  }
  reply.progress = progress;
  reply.rewards = grant(world, rewards);
}

void resetCampaign(GameWorld& world, const MessageCampaignReset& request,
                   MessageReturnCampaignReset& reply) {
  const CampaignInfo* campaign = LevelInfoManager::instance().getCampaignInfo(request.campaign);
  if (!campaign) refuse("E_CAMPAIGN_ERROR"_code);
  CampaignProcess progress = progressOf(world, campaign->id);
  if (getResetCount(world.role(), *campaign, world.now()) == 0)
    refuse("E_CAMPAIGN_RESET_ERROR"_code);
  if (progress.nextFloor > 0) ++progress.resetsUsed;
  progress.nextFloor = 0;
  reply.progress = world.role().campaignProgress[campaign->id] = progress;
}

/// Wins the first floor once for every chance left. Right after midnight these are still
/// yesterday's, which the player has seen and been told the price of.
void winAtOnce(GameWorld& world, const MessageOneKeyDailyEvent& request,
               MessageReturnOneKeyDailyEvent& reply) {
  const LevelInfoManager& tables = LevelInfoManager::instance();
  const WorkdayEventInfo* event = tables.getCurrentWorkdayEventInfo(request.campaign);
  if (!event) refuse("E_CAMPAIGN_ERROR"_code);
  if (!event->windows.isIn(world.now().getWeekHour())) refuse("E_NOT_OPENED"_code);
  const int32_t chances = oneKeyChances(world.role(), request.campaign);
  DailyEventProcess& progress = todaysProgress(world, *event);
  if (chances < 1) refuse("E_ONEKEYEVENT_ERROR"_code);
  const CampaignFloor floor = firstFloor(*tables.getCampaignInfo(request.campaign));
  GeneralRewards price, rewards;
  price.pushAP(chances * floor.ap);
  price.pushMoney(oneKeyPrice(world.base(), chances));
  pay(world, price);
  for (int32_t i = 0; i < chances; ++i) addRewards(rewards, floor.reward);
  useChances(world, progress, chances);
  reply.progress = progress;
  reply.rewards = grant(world, rewards);
}

// --- VIP stages

/// The player's record of a VIP stage, with today's count. Its stamp is the day of that count.
PlayerVipLevelProcess& vipProgressOf(GameWorld& world, int32_t stage) {
  PlayerVipLevelProcess& progress = world.role().vipLevelProgress[stage];
  const int64_t today = dayOf(world);
  if (progress.stamp != today) progress = {.id = stage, .stamp = today};
  return progress;
}

void startVipStage(GameWorld& world, const MessageVipLevelStart& request,
                   MessageReturnVipLevelStart& reply) {
  const VipLevelInfo& table = VipLevelInfo::instance();
  const VipLevelBaseInfo* stage = table.getVipLevelInfo(request.stage);
  if (!stage) refuse("E_VIPLEVEL_INFO_ERROR"_code);
  if (!isRunning(world, table.weekstarthour, table.weekendhour)) refuse("E_EVENT_CLOSE"_code);
  if (world.base().vipLevel < stage->unlockLevel) refuse("E_VIPLEVEL_LOCKED"_code);
  if (vipProgressOf(world, stage->id).times >= table.count)
    refuse("E_VIPLEVEL_CHANCE_NOT_ENOUGH"_code);
  pay(world, RewardType::AP, stage->ap);
  reply.special = stage->special;
  beginBattle(world, request, reply, stage->battle, {stage->id});
}

void endVipStage(GameWorld& world, const MessageVipLevelEnd& request,
                 MessageReturnVipLevelEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.stage});
  GeneralRewards rewards;
  if (fought.won) {
    rewards = VipLevelInfo::instance().getVipLevelInfo(request.stage)->reward;
    ++vipProgressOf(world, request.stage).times;
  }
  reply.progress = world.role().vipLevelProgress;
  reply.rewards = grant(world, rewards);
}

void listVipStages(GameWorld& world, const MessageGetVipLevelInfo&,
                   MessageReturnGetVipLevelInfo& reply) {
  for (const auto& [stage, progress] : world.role().vipLevelProgress)
    reply.progress[stage] = vipProgressOf(world, stage);
}

const Answers kAnswers{answer<resetCampaign>, answer<winAtOnce>,   answer<listVipStages>,
                       answer<startCampaign>, answer<endCampaign>, answer<startVipStage>,
                       answer<endVipStage>};

}  // namespace

}  // namespace kelvara
