#include "model/StoryRules.h"

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"

namespace kelvara {

namespace {

constexpr int32_t kFirstLevel = 1;
constexpr int32_t kMostExplorations = 10;

LevelProcess progressOf(const Role& role, int32_t levelId) {
  return valueOr(findIn(role.levelProgress, levelId));
}

const LevelInfo* levelOf(int32_t id) { return LevelInfoManager::instance().getLevelInfo(id); }

}  // namespace

int starsOf(const Role& role, int32_t levelId) {
  const auto cleared = progressOf(role, levelId).cleared;
  return static_cast<int>(std::ranges::find(cleared, 0) - cleared.begin());
}

bool isReachable(const Role& role, const LevelInfo& level) {
  return level.preid < 0 || starsOf(role, level.preid) > 0;
}

ChapterStars starsOf(const Role& role, const BattleFieldInfo& chapter) {
  ChapterStars stars;
  for (const int32_t id : chapter.levels) {
    for (const int16_t flag : progressOf(role, id).cleared) stars.won += flag > 0;
    stars.all += static_cast<int>(levelOf(id)->difficulties.size());
  }
  return stars;
}

std::vector<const LevelInfo*> reachableLevels(const Role& role, const BattleFieldInfo& chapter) {
  std::vector<const LevelInfo*> levels;
  for (const int32_t id : chapter.levels)
    if (isReachable(role, *levelOf(id))) levels.push_back(levelOf(id));
  return levels;
}

int32_t heightInFocus(const std::vector<const LevelInfo*>& levels, int32_t currentLevel) {
  int32_t height = 0;
  for (const LevelInfo* level : levels) {
    if (level->chance >= 1) height = level->y;
    if (level->id == currentLevel) break;
  }
  return height;
}

int32_t levelToShow(const Role& role, const StoryMapState& story, int32_t currentLevel) {
  if (story.gotoLevel > 0) return story.gotoLevel;
  if (currentLevel >= 0 && story.needGoto) return 0;
  if (const LevelInfo* level = levelOf(currentLevel); level && isReachable(role, *level))
    return currentLevel;
  return role.levelProgress.empty() ? kFirstLevel : role.levelProgress.rbegin()->first;
}

int32_t chancesLeft(const Role& role, const LevelInfo& level) {
  const LevelProcess* progress = findIn(role.levelProgress, level.id);
  return std::max(progress ? progress->chancesLeft : level.chance, 0);
}

int32_t resetsLeft(const Role& role, int32_t levelId, const DateTime& now) {
  const LevelProcess progress = progressOf(role, levelId);
  const int32_t used = DateTime::isSameDay(progress.resetTime, now) ? progress.resetsUsed : 0;
  return vipOf(role.base).sceneReset - used;
}

const LevelExplore& exploreOf(const LevelInfo& level) {
  static const LevelExplore kNone;
  return level.explore ? *level.explore : kNone;
}

bool isExploreOpen(const RoleBase& player) {
  return player.level >= CommonConfig::kExploreLevel ||
         player.vipLevel >= CommonConfig::kExploreVip;
}

int32_t exploreCount(const Role& role, const LevelInfo& level) {
  const int32_t count = std::min(chancesLeft(role, level), kMostExplorations);
  const int32_t cost = exploreOf(level).ap;
  return cost > 0 ? std::clamp(role.base.ap / cost, 0, count) : count;
}

ExploreStep exploreStep(const Role& role, const LevelInfo& level) {
  const bool hasChances = chancesLeft(role, level) > 0;
  const bool isCleared = starsOf(role, level.id) >= std::ssize(level.difficulties);
  if (!role.levelProgress.contains(level.id) || (!isCleared && hasChances))
    return ExploreStep::NotCleared;
  if (!isExploreOpen(role.base)) return ExploreStep::Locked;
  if (!hasChances) return ExploreStep::Reset;
  return role.base.ap < exploreOf(level).ap ? ExploreStep::NoAP : ExploreStep::Go;
}

int32_t winnings(const LevelInfo& level, const LevelDifficulty& difficulty, int32_t rewardType) {
  int32_t amount = 0;
  for (const GeneralRewardInfo& item : difficulty.reward.items)
    if (item.type == rewardType) amount = item.value;
  for (const GeneralRewardInfo& item : exploreOf(level).reward.items)
    if (item.type == rewardType) amount += item.value;
  return amount;
}

std::vector<GeneralRewardInfo> itemsOf(const GeneralRewards& rewards) {
  std::vector<GeneralRewardInfo> items = rewards.items;
  std::erase_if(items, [](const GeneralRewardInfo& item) {
    return item.type == RewardType::Gold || item.type == RewardType::Exp;
  });
  return items;
}

}  // namespace kelvara
