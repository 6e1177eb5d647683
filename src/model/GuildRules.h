#pragma once

#include "config/GuildConfig.h"
#include "config/StageConfig.h"
#include "config/WeekWindows.h"
#include "model/Guild.h"

// Who may do what in a guild, and what follows from it. The local server uses the same rules.

namespace kelvara {

// --- Members

constexpr bool isOfficer(Guild::OfficeID office) { return office != Guild::Member; }

/// The chairman may manage everybody else, a vice-chairman only plain members.
bool mayManage(const Guild& guild, int32_t roleId, int32_t otherId);
/// Whether `other` is the chairman, and has been away for long enough to lose the chair.
bool mayClaimChair(const Guild& guild, int32_t roleId, const GuildMember& other,
                   const DateTime& now);

/// Sorts for a list that is filled from the bottom up. Seen from the top, the order is by office,
/// then the player before others, then by role id.
void sortMembers(const Guild& guild, std::vector<GuildMember>& members, int32_t selfId);

void addMember(Guild& guild, std::vector<GuildMember>& members, GuildMember member);
/// Vacates a vice-chairman's seat even when `members` lacks that player.
void removeMember(Guild& guild, std::vector<GuildMember>& members, int32_t roleId);
void vacateSeat(Guild& guild, int32_t roleId);
/// False when there is no application from that player.
bool removeApply(std::vector<GuildApply>& applies, int32_t roleId);

// --- Welfare

/// The number of welfares. Their ids count from 1.
constexpr int32_t kWelfares = std::tuple_size_v<decltype(Guild::welfare)>;

/// What the guild has reached in a welfare; null while that is locked.
const GuildWelfareLevel* welfareLevelOf(const Guild& guild, int32_t id);

constexpr int64_t goldOfUnits(int32_t units) { return int64_t{units} * 10'000; }

enum class Contribution { Open, Locked, MadeToday, NoneLeftToday };

/// A member may contribute to each welfare once a day, and to as many a day as the VIP level
/// allows. `member` may be null.
Contribution contributionTo(const GuildWelfare& welfare, const Guild& guild,
                            const GuildMember* member, int32_t vipLevel, const DateTime& now);
void addContribution(GuildMember& member, int32_t gained,
                     const std::array<DateTime, kWelfares>& times);

// --- The instance

/// Today's hours, even when they are over; outside the week's hours, the next ones of a week.
WindowTurn instanceWindow(const StageTimes& times, const DateTime& now);
/// The HP left to the boss of the stage: all of it when nobody has fought it.
int32_t bossHpOf(const GuildInstanceInfo& info, const GuildInstanceDetailConfig& stage);
/// What the member did on the stage; all zero if they haven't fought there.
MLProcess effortOf(const GuildInstanceInfo& info, int32_t roleId, int32_t stageId);

}  // namespace kelvara
