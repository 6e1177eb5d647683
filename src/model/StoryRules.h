#pragma once

#include "config/LevelInfoManager.h"
#include "model/ClientInfoManager.h"

// What the story map and its levels show and allow.

namespace kelvara {

/// How many difficulties were won, from the first up to a gap.
int starsOf(const Role& role, int32_t levelId);
bool isReachable(const Role& role, const LevelInfo& level);
inline bool isPlayedOnce(const LevelInfo& level) { return level.chance == 0; }

struct ChapterStars {
  int won = 0, all = 0;
};
ChapterStars starsOf(const Role& role, const BattleFieldInfo& chapter);

/// The levels of a chapter that stand on the map.
std::vector<const LevelInfo*> reachableLevels(const Role& role, const BattleFieldInfo& chapter);
/// The height at which the map looks: at the last repeatable level up to the current one.
int32_t heightInFocus(const std::vector<const LevelInfo*>& levels, int32_t currentLevel);
/// The level that the map jumps to when it is refreshed; 0 names none.
int32_t levelToShow(const Role& role, const StoryMapState& story, int32_t currentLevel);

int32_t chancesLeft(const Role& role, const LevelInfo& level);
int32_t resetsLeft(const Role& role, int32_t levelId, const DateTime& now);

/// What exploring the level costs and gives: nothing when the level doesn't say.
const LevelExplore& exploreOf(const LevelInfo& level);
bool isExploreOpen(const RoleBase& player);
/// How often one tap explores.
int32_t exploreCount(const Role& role, const LevelInfo& level);
enum class ExploreStep { NotCleared, Locked, Reset, NoAP, Go };
ExploreStep exploreStep(const Role& role, const LevelInfo& level);

/// The gold or the experience of a victory.
int32_t winnings(const LevelInfo& level, const LevelDifficulty& difficulty, int32_t rewardType);
/// All rewards but gold and experience.
std::vector<GeneralRewardInfo> itemsOf(const GeneralRewards& rewards);

}  // namespace kelvara
