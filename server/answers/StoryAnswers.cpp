#include "server/answers/StoryAnswers.h"

#include "config/CommonConfig.h"
#include "config/LevelInfoManager.h"
#include "config/TowerInfo.h"
#include "model/StoryRules.h"
#include "net/messages/CampaignMessages.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Guilds.h"
#include "server/Replays.h"
#include "server/Rivals.h"
#include "server/TimedEvents.h"
#include "server/answers/CampaignAnswers.h"

namespace kelvara {

namespace {

/// The player's record of a level, with today's chances.
LevelProcess& progressOf(GameWorld& world, const LevelInfo& level) {
  LevelProcess& progress = world.role().levelProgress[level.id];
  progress.id = level.id;
  if (isNewDay(world, progress.time)) progress.chancesLeft = level.chance;
  return progress;
}

/// The difficulties of a level are won one after the other.
void checkOpen(const Role& role, const LevelInfo& level, int32_t difficulty) {
  if (!isReachable(role, level)) refuse("E_LEVEL_UNLOCK"_code);
  if (difficulty > starsOf(role, level.id)) refuse("E_LEVEL_UNCOMPLETE"_code);
}

void startLevel(GameWorld& world, const MessageBattleStart& request,
                MessageReturnBattleStart& reply) {
  const LevelInfoManager& story = LevelInfoManager::instance();
  const LevelInfo* level = story.getLevelInfo(request.level);
  const LevelDifficulty* enemy = level ? findAt(level->difficulties, request.difficulty) : nullptr;
  if (!enemy || request.difficulty >= std::ssize(LevelProcess().cleared))
    refuse("E_LEVEL_ERROR"_code);
  checkOpen(world.role(), *level, request.difficulty);
  if (isPlayedOnce(*level)) {
    if (starsOf(world.role(), level->id) > 0) refuse("E_BATTLE_ALREADY_CLEAR"_code);
  } else if (progressOf(world, *level).chancesLeft < 1) {
    refuse("E_BATTLE_CHANCE_NOT_ENOUGH"_code);
  }
  pay(world, RewardType::AP, enemy->ap);
  reply.special = enemy->special;
  beginBattle(world, request, reply,
              sideOf(*enemy, story.getLevelBattleFieldStrategyStartTurn(level->id)),
              {request.level, request.difficulty});
}

/// The guild adds a percentage to the gold and the experience; the reply gives it as a factor.
void rewardWithPerks(GameWorld& world, StoryLevelReply& reply, const GeneralRewards& rewards) {
  reply.rewards = grant(world, rewards);
  const auto raise = [&](int32_t type, int32_t amount, float& ratio, Hall::Id hall) {
    if (amount == 0) return;
    const int32_t percent = perkOf(world, hall);
    const auto more = static_cast<int32_t>(int64_t{amount} * percent / 100);
    grant(world, {{{.type = type, .value = more}}});
    ratio = 1 + static_cast<float>(percent) / 100;
  };
  GeneralRewardsReturn& gains = reply.rewards;
  raise(RewardType::Gold, gains.gold, gains.goldRatio, Hall::Coins);
  raise(RewardType::Exp, gains.exp, gains.expRatio, Hall::Books);
}

/// Only a victory takes one of the day's chances.
void endLevel(GameWorld& world, const MessageBattleEnd& request, MessageReturnBattleEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level, request.difficulty});
  const LevelInfo& level = *LevelInfoManager::instance().getLevelInfo(request.level);
  LevelProcess& progress = progressOf(world, level);
  GeneralRewards rewards;
  if (fought.won) {
    const bool isFirst = std::exchange(progress.cleared[request.difficulty], 1) == 0;
    rewards = rewardsOf(level.difficulties[request.difficulty], isFirst);
    if (level.explore) addRewards(rewards, level.explore->reward);  // the game promises both
    if (!isPlayedOnce(level)) --progress.chancesLeft;
    advanceTutorial(world);
    keepReplay(world, level.id, request.difficulty, fought.replay);
  }
  reply.progress = progress;
  rewardWithPerks(world, reply, rewards);
}

void exploreLevel(GameWorld& world, const MessageBattleExplore& request,
                  MessageReturnBattleExplore& reply) {
  const LevelInfo* level = LevelInfoManager::instance().getLevelInfo(request.level);
  if (!level || !level->explore) refuse("E_LEVEL_ERROR"_code);
  if (!isExploreOpen(world.base())) refuse("E_NOT_OPENED"_code);
  if (starsOf(world.role(), level->id) < std::ssize(level->difficulties))
    refuse("E_LEVEL_UNCOMPLETE"_code);
  const int32_t count = std::max(request.count, 1);
  LevelProcess& progress = progressOf(world, *level);
  if (progress.chancesLeft < count) refuse("E_BATTLE_CHANCE_NOT_ENOUGH"_code);
  pay(world, RewardType::AP, count * level->explore->ap);
  progress.chancesLeft -= count;
  progress.exploreCount += count;
  countDeed(world, MessageBattleExplore::typeId, count - 1);  // the request itself counts for one
  reply.progress = progress;
  GeneralRewards rewards;
  for (int32_t i = 0; i < count; ++i) addRewards(rewards, level->explore->reward);
  rewardWithPerks(world, reply, rewards);
}

void resetLevel(GameWorld& world, const MessageLevelProcessReset& request,
                MessageReturnLevelProcessReset& reply) {
  const LevelInfo* level = LevelInfoManager::instance().getLevelInfo(request.level);
  if (!level || isPlayedOnce(*level)) refuse("E_LEVEL_ERROR"_code);
  LevelProcess& progress = progressOf(world, *level);
  if (progress.chancesLeft > 0) refuse("E_SCENE_NONEED_RESET"_code);
  if (resetsLeft(world.role(), level->id, world.now()) < 1) refuse("E_SCENE_RESET_FULL"_code);
  pay(world, RewardType::Money, CommonConfig::kSceneResetMoney);
  progress.resetsUsed = isNewDay(world, progress.resetTime) ? 1 : progress.resetsUsed + 1;
  progress.chancesLeft = level->chance;
  reply.progress = progress;
}

void updateProgress(GameWorld& world, const MessageLevelProcessUpdate&,
                    MessageReturnLevelProcessUpdate& reply) {
  renewChances(world);
  reply = {true, world.role().levelProgress, world.role().dailyEventProgress};
}

/// Ranks the player among the rivals by the stars of the story, or by the floors of the tower.
void rankLevels(GameWorld& world, const MessageLevelRank& request, MessageReturnLevelRank& reply) {
  constexpr int32_t kByStars = 0, kPlaces = 10;
  const int64_t allFloors = std::ssize(TowerInfoManager::instance().floors());
  const RoleBase& base = world.base();
  PlayerRankInfo self{base.playerId, base.name, base.level, base.headIcon, 0, base.towerTopFloor};
  int32_t allStars = 0;
  for (const auto& [id, chapter] : LevelInfoManager::instance().battleFields()) {
    const ChapterStars stars = starsOf(world.role(), chapter);
    self.stars += stars.won;
    allStars += stars.all;
  }
  std::vector<PlayerRankInfo> players{self};
  for (int32_t place = 1; place <= kPlaces; ++place) {
    const BattlePlayerInfo other = rival(place);
    players.push_back({place, other.name, other.level, other.icon,
                       static_cast<int32_t>(rivalPoints(place, allStars)),
                       static_cast<int32_t>(rivalPoints(place, allFloors))});
  }
  std::ranges::stable_sort(
      players, std::greater(),
      request.kind == kByStars ? &PlayerRankInfo::stars : &PlayerRankInfo::floor);
  reply.kind = request.kind;
  for (int32_t place = 0; place < kPlaces; ++place) reply.ranking.ranks[place] = players[place];
}

const Answers kAnswers{answer<startLevel>, answer<endLevel>,       answer<exploreLevel>,
                       answer<resetLevel>, answer<updateProgress>, answer<rankLevels>};

}  // namespace

void renewChances(GameWorld& world) {
  const LevelInfoManager& tables = LevelInfoManager::instance();
  Role& role = world.role();
  for (const auto& [id, level] : tables.levels())
    if (role.levelProgress.contains(id)) progressOf(world, level);
  for (const auto& [id, event] : tables.workdayEvents())
    if (role.dailyEventProgress.contains(id)) todaysProgress(world, event);
}

}  // namespace kelvara
