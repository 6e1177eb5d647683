#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "config/BossConfig.h"
#include "model/ModeInfo.h"

// The rules of both bosses' pages. A refusal is the key of its text, or null to allow the fight.

namespace kelvara {

/// The player's record in either boss event.
struct BossStanding {
  int32_t rank = 0, chancesLeft = 0, testCount = 0;
  int64_t points = 0;
  int32_t figure = 0;  // of the third column: the best fight, or the guild's points
  std::optional<int64_t> totalDamage = {};  // to the daily boss
  std::optional<BossInfo> guildBoss = {};
};

BossStanding standingOf(const BossEventInfo& info);
BossStanding standingOf(const GuildBossEventInfo& info);

/// The present boss, or else the next one.
int32_t shownBossId(const BossConfig& event);
/// A rank counts once the player has fought in this event.
bool hasRank(const BossStanding& standing, const BossConfig& event);
int32_t testFightsLeft(const BossStanding& standing, const BossConfig& event);
/// The share of the boss's HP that is left, for the bar; all of it for a boss without a maximum.
float partLeft(const BossInfo& boss);

const char* fightRefusal(const BossStanding& standing, const std::vector<Card>& deck,
                         const BossShowInfo& boss);
const char* testFightRefusal(const BossStanding& standing, const std::vector<Card>& deck,
                             const BossShowInfo& boss, const BossConfig& event, int64_t money);

}  // namespace kelvara
