#include "server/answers/RewardAnswers.h"

#include "base/Lookup.h"
#include "config/RewardManager.h"
#include "model/Guild.h"
#include "net/messages/RewardMessages.h"
#include "server/Answers.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

struct Logins {
  static constexpr const char* kName = "logins";
  DateTime last;
};

bool mayReceive(GameWorld& world, const Reward& rule, int32_t index, RewardInfo& entry) {
  const Role& role = world.role();
  // Only the device knows of a share or a review: the player's word is taken for it.
  if (rule.id == RewardId::Share || rule.id == RewardId::Review)
    return rule.getRewardInfo(role, index, entry) && !rule.isClaimed(role, index);
  const GuildRoll* roll = ownGuild(world);
  return rule.enableReceive(role, roll ? roll->guild : Guild(), index, entry);
}

void receiveReward(GameWorld& world, const MessageReceiveReward& request,
                   MessageReturnReceiveReward& reply) {
  const Reward* rule = RewardManager::instance().getRewardById(request.reward);
  if (!rule) refuse("E_REWARD_NO_FOUND"_code);
  RewardInfo entry;
  if (!mayReceive(world, *rule, request.index, entry)) refuse("E_REWARD_CANNOT_RECEIVE"_code);

  GeneralRewards rewards = entry.rewards;
  const bool hasVip = world.base().vipLevel >= entry.vip;
  if (rule->id != RewardId::Calendar && !hasVip) refuse("E_NOT_ENOUGH_VIP"_code);
  if (rule->id == RewardId::Calendar && hasVip && entry.vip != 0)
    addRewards(rewards, entry.rewards);

  Progress& progress = world.role().rewardProgress[rule->id];
  progress.id = rule->id;
  progress.time = world.now();
  if (!progress.claimed.hasReceiveIndex(request.index))
    progress.claimed.addReceiveIndex(request.index);
  reply.progress = progress;
  reply.rewards = grant(world, rewards);
}

void claimActivity(GameWorld& world, const MessageActivityGet& request,
                   MessageReturnActivityGet& reply) {
  const ActivityInfo* activity =
      findBy(world.player.settings.activities, &ActivityInfo::id, request.activity);
  PlayerActivityInfo& claims = world.role().activity;
  DateTime last;
  if (!activity || !claims.getTime(activity->id, last)) refuse("E_ACTIVITY_NOT_FOUND"_code);
  if (activity->canGet(last, world.now()) != 0) refuse("E_ACTIVITY_CANNOT_GET"_code);
  claims.setTime(activity->id, world.now());
  reply.activity = claims;
  reply.rewards = grant(world, activity->rewards);
}

const Answers kAnswers{answer<receiveReward>, answer<claimActivity>};

}  // namespace

void countLogin(GameWorld& world) {
  Role& role = world.role();
  const DateTime now = world.now();
  // The client offers no activity without a last claim. One dated yesterday leaves today's open.
  for (const ActivityInfo& activity : world.player.settings.activities)
    if (DateTime last; !role.activity.getTime(activity.id, last))
      role.activity.setTime(activity.id, activity.getInitTime(now.addDays(-1)));

  const DateTime last = std::exchange(world.state<Logins>().last, now);
  world.player.showLoginReward = !DateTime::isSameDay(last, now);
  if (!world.player.showLoginReward) return;
  if (last.year != now.year || last.month != now.month) {
    role.base.loginDays = 0;
    role.rewardProgress.erase(RewardId::Calendar);
  }
  ++role.base.loginDays;
  ++role.base.totalLoginDays;
}

}  // namespace kelvara
