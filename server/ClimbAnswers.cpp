#include "config/SmashRog.h"
#include "config/TowerInfo.h"
#include "net/ErrorKeys.h"
#include "server/Battles.h"
#include "server/Replays.h"

// The modes in which the player climbs floor after floor: the tower, smash and rog.

namespace kelvara {

namespace {

template <class Start>
int32_t beginFloor(GameWorld& world, const Start& request, typename Start::Reply& reply,
                   const LevelDifficulty& floor, int32_t id) {
  if (const int32_t result = pay(world, RewardType::AP, floor.ap)) return result;
  reply.special = floor.special;
  return beginBattle(world, request, reply, sideOf(floor), {id});
}

/// Goes one floor up, and tells what that gives.
GeneralRewards climb(const LevelDifficulty& beaten, int32_t& floor, int32_t& highest) {
  const bool isFirst = ++floor > highest;
  highest = std::max(highest, floor);
  return rewardsOf(beaten, isFirst);
}

// --- The tower

int32_t startTower(GameWorld& world, const MessageTowerStart& request,
                   MessageReturnTowerStart& reply) {
  const TowerInfo* floor = TowerInfoManager::instance().getTowerInfo(world.base().towerFloor + 1);
  if (!floor) return "E_LEVEL_ERROR"_code;
  if (floor->StoryLock > 0 &&
      !valueOr(findIn(world.role().levelProgress, floor->StoryLock)).cleared[0])
    return "E_LEVEL_UNLOCK"_code;
  return beginFloor(world, request, reply, *floor, floor->Floor);
}

int32_t endTower(GameWorld& world, const MessageTowerEnd& request, MessageReturnTowerEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  if (fought.refusal) return fought.refusal;
  if (!fought.won) return reward(world, reply, {});
  keepReplay(world, request.level, kTowerReplays, fought.replay);
  const TowerInfo& floor = *TowerInfoManager::instance().getTowerInfo(request.level);
  return reward(world, reply, climb(floor, world.base().towerFloor, world.base().towerTopFloor));
}

// --- Smash and rog: a run lasts until the first defeat

constexpr int32_t kRunOver = 1;

template <class Start>
int32_t beginRunFloor(GameWorld& world, const Start& request, typename Start::Reply& reply,
                      const Climb& table, int32_t runState, const ClimbLevel* level) {
  if (!table.config || !isRunning(world, table.config->starttime, table.config->endtime))
    return "E_EVENT_CLOSE"_code;
  if (runState == kRunOver) return "E_CAMPAIGN_NEED_RESET"_code;
  return level ? beginFloor(world, request, reply, *level, level->id) : "E_LEVEL_ERROR"_code;
}

int32_t startSmash(GameWorld& world, const MessageSmashStart& request,
                   MessageReturnSmashStart& reply) {
  const SmashManager& table = SmashManager::instance();
  const SmashInfo& run = world.role().smash;
  return beginRunFloor(world, request, reply, table, run.runState,
                       table.getSmashLevel(run.levelId));
}

int32_t endSmash(GameWorld& world, const MessageSmashEnd& request, MessageReturnSmashEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  if (fought.refusal) return fought.refusal;
  const SmashManager& table = SmashManager::instance();
  SmashInfo& run = world.role().smash;
  GeneralRewards rewards;
  if (fought.won) {
    rewards = climb(*table.getSmashLevel(request.level), run.floor, run.progress);
    run.levelId = table.randSmashId(run.floor);
  } else {
    run.runState = kRunOver;
  }
  reply.info = run;
  return reward(world, reply, rewards);
}

int32_t startRog(GameWorld& world, const MessageRogStart& request, MessageReturnRogStart& reply) {
  const RogManager& table = RogManager::instance();
  const RogInfo& run = world.role().rog;
  return beginRunFloor(world, request, reply, table, run.runState, table.getRogLevel(run.levelId));
}

int32_t endRog(GameWorld& world, const MessageRogEnd& request, MessageReturnRogEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  if (fought.refusal) return fought.refusal;
  const RogManager& table = RogManager::instance();
  RogInfo& run = world.role().rog;
  GeneralRewards rewards;
  if (fought.won) {
    rewards = climb(*table.getRogLevel(request.level), run.floor, run.progress);
    run.levelId = table.randRogId(run.floor);
    run.itemTaken = 0;
  } else {
    run.runState = kRunOver;
  }
  reply.info = run;
  return reward(world, reply, rewards);
}

const Answers kAnswers{answer<startTower>, answer<endTower>, answer<startSmash>,
                       answer<endSmash>,   answer<startRog>, answer<endRog>};

}  // namespace

}  // namespace kelvara
