#pragma once

#include "config/LevelInfoManager.h"
#include "model/ClientInfoManager.h"

// What the story map and its levels show and allow.

namespace kelvara {

/// How many difficulties were won without a gap, from the first.
int starsOf(const Role& role, int32_t levelId);
bool isReachable(const Role& role, const LevelInfo& level);
inline bool isPlayedOnce(const LevelInfo& level) { return level.chance == 0; }

struct ChapterStars {
  int won = 0, all = 0;
};
ChapterStars starsOf(const Role& role, const BattleFieldInfo& chapter);

/// The levels of a chapter that the map shows.
std::vector<const LevelInfo*> reachableLevels(const Role& role, const BattleFieldInfo& chapter);
/// The height to which the map scrolls: that of the last repeatable level up to the current one.
int32_t heightInFocus(const std::vector<const LevelInfo*>& levels, int32_t currentLevel);
/// The level that the map jumps to when it is refreshed; 0 for none.
int32_t levelToShow(const Role& role, const StoryMapState& story, int32_t currentLevel);

int32_t chancesLeft(const Role& role, const LevelInfo& level);
int32_t resetsLeft(const Role& role, int32_t levelId, const DateTime& now);

/// What exploring the level costs and gives; nothing when its table row doesn't say.
const LevelExplore& exploreOf(const LevelInfo& level);
bool isExploreOpen(const RoleBase& player);
/// How many explorations one tap makes.
int32_t exploreCount(const Role& role, const LevelInfo& level);
enum class ExploreStep { NotCleared, Locked, Reset, NoAP, Go };
ExploreStep exploreStep(const Role& role, const LevelInfo& level);

/// The gold or experience of a victory, with that of exploring the level: the server grants both.
int32_t winnings(const LevelInfo& level, const LevelDifficulty& difficulty, int32_t rewardType);
/// All rewards but gold and experience.
std::vector<GeneralRewardInfo> itemsOf(const GeneralRewards& rewards);

}  // namespace kelvara
