#include "config/LevelInfoManager.h"
#include "net/ErrorKeys.h"
#include "server/Battles.h"
#include "server/Replays.h"

namespace kelvara {

namespace {

/// With today's chances.
LevelProcess& progressOf(GameWorld& world, const LevelInfo& level) {
  LevelProcess& progress = world.role().levelProgress[level.id];
  progress.id = level.id;
  if (isNewDay(world, progress.time)) progress.chancesLeft = level.chance;
  return progress;
}

/// The difficulties of a level are won one after the other.
int32_t checkOpen(const Role& role, const LevelInfo& level, int32_t difficulty) {
  const auto isCleared = [&](int32_t id, int32_t on) {
    return valueOr(findIn(role.levelProgress, id)).cleared[on] != 0;
  };
  if (level.preid >= 0 && (level.chance == 0 || !isCleared(level.preid, 0)))
    return "E_LEVEL_UNLOCK"_code;
  return difficulty > 0 && !isCleared(level.id, difficulty - 1) ? "E_LEVEL_UNCOMPLETE"_code : 0;
}

int32_t startLevel(GameWorld& world, const MessageBattleStart& request,
                   MessageReturnBattleStart& reply) {
  const LevelInfoManager& story = LevelInfoManager::instance();
  const LevelInfo* level = story.getLevelInfo(request.level);
  const LevelDifficulty* enemy = level ? findAt(level->difficulties, request.difficulty) : nullptr;
  if (!enemy || request.difficulty >= std::ssize(LevelProcess().cleared))
    return "E_LEVEL_ERROR"_code;
  if (const int32_t result = checkOpen(world.role(), *level, request.difficulty)) return result;
  if (progressOf(world, *level).chancesLeft < 1) return "E_BATTLE_CHANCE_NOT_ENOUGH"_code;
  if (const int32_t result = pay(world, RewardType::AP, enemy->ap)) return result;
  reply.special = enemy->special;
  return beginBattle(world, request, reply,
                     sideOf(*enemy, story.getLevelBattleFieldStrategyStartTurn(level->id)),
                     {request.level, request.difficulty});
}

/// Only a victory takes one of the day's chances.
int32_t endLevel(GameWorld& world, const MessageBattleEnd& request, MessageReturnBattleEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level, request.difficulty});
  if (fought.refusal) return fought.refusal;
  const LevelInfo& level = *LevelInfoManager::instance().getLevelInfo(request.level);
  LevelProcess& progress = progressOf(world, level);
  GeneralRewards rewards;
  if (fought.won) {
    const bool isFirst = std::exchange(progress.cleared[request.difficulty], 1) == 0;
    rewards = rewardsOf(level.difficulties[request.difficulty], isFirst);
    --progress.chancesLeft;
    advanceTutorial(world);
    keepReplay(world, level.id, request.difficulty, fought.replay);
  }
  reply.progress = progress;
  return reward(world, reply, rewards);
}

const Answers kAnswers{answer<startLevel>, answer<endLevel>};

}  // namespace

}  // namespace kelvara
