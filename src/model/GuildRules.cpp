#include "model/GuildRules.h"

#include <algorithm>
#include <tuple>

#include "base/Lookup.h"
#include "config/Tables.h"

namespace kelvara {

namespace {

template <class Record>
bool removeFirst(std::vector<Record>& records, int32_t roleId) {
  const auto found = std::ranges::find(records, roleId, &Record::roleId);
  if (found == records.end()) return false;
  records.erase(found);
  return true;
}

}  // namespace

bool mayManage(const Guild& guild, int32_t roleId, int32_t otherId) {
  const Guild::OfficeID office = guild.getMemberOffice(roleId);
  if (office == Guild::Chairman) return otherId != roleId;
  return isOfficer(office) && !isOfficer(guild.getMemberOffice(otherId));
}

bool mayClaimChair(const Guild& guild, int32_t roleId, const GuildMember& other,
                   const DateTime& now) {
  if (other.roleId != guild.chairman || roleId == guild.chairman) return false;
  const GuildConfig& table = GuildConfig::instance();
  const int32_t days = isOfficer(guild.getMemberOffice(roleId)) ? table.getGuildApplyDay1()
                                                                : table.getGuildApplyDay2();
  return DateTime::timeSpan(now, other.lastLogin) >= TimeSpan(days, 0, 0, 0).seconds;
}

void sortMembers(const Guild& guild, std::vector<GuildMember>& members, int32_t selfId) {
  std::ranges::sort(members, std::greater(), [&](const GuildMember& member) {
    return std::tuple(guild.getMemberOffice(member.roleId), member.roleId != selfId, member.roleId);
  });
}

void addMember(Guild& guild, std::vector<GuildMember>& members, GuildMember member) {
  members.push_back(std::move(member));
  ++guild.memberCount;
}

void removeMember(Guild& guild, std::vector<GuildMember>& members, int32_t roleId) {
  if (removeFirst(members, roleId)) --guild.memberCount;
  vacateSeat(guild, roleId);
}

void vacateSeat(Guild& guild, int32_t roleId) {
  for (int32_t* seat : {&guild.firstViceChairman, &guild.secondViceChairman})
    if (*seat == roleId) *seat = 0;
}

bool removeApply(std::vector<GuildApply>& applies, int32_t roleId) {
  return removeFirst(applies, roleId);
}

const GuildWelfareLevel* welfareLevelOf(const Guild& guild, int32_t id) {
  const GuildWelfare* welfare = GuildConfig::instance().getGuildWelfare(id);
  if (!welfare || guild.level < welfare->unlock) return nullptr;
  return welfare->getWelfareLevelFromExp(guild.welfare[id - 1]);
}

Contribution contributionTo(const GuildWelfare& welfare, const Guild& guild,
                            const GuildMember* member, int32_t vipLevel, const DateTime& now) {
  if (guild.level < welfare.unlock) return Contribution::Locked;
  const DateTime* last = member ? findAt(member->contributeTimes, welfare.id - 1) : nullptr;
  if (last && DateTime::isSameDay(*last, now)) return Contribution::MadeToday;
  const int32_t made = member ? member->timesContribute(now) : 0;
  return made < tables().getVipConfig(vipLevel).contribute ? Contribution::Open
                                                           : Contribution::NoneLeftToday;
}

void addContribution(GuildMember& member, int32_t gained,
                     const std::array<DateTime, kWelfares>& times) {
  member.contribution += gained;
  member.totalContribution += gained;
  member.contributeTimes = times;
}

WindowTurn instanceWindow(const StageTimes& times, const DateTime& now) {
  const WindowTurn week = wrappingTurn({times.weekstarthour, times.weekendhour}, now);
  if (!week.running) return week;
  const auto atHour = [&](int32_t hour) {
    return DateTime(now.year, now.month, now.day, static_cast<int16_t>(hour), 0, 0);
  };
  const DateTime start = atHour(times.daystarthour), end = atHour(times.dayendhour);
  return {now.isIn(start, end), start, end};
}

int32_t bossHpOf(const GuildInstanceInfo& info, const GuildInstanceDetailConfig& stage) {
  const int32_t hp = info.getHpByConfigId(stage.id);
  return hp < 0 ? stage.baseHP : hp;
}

MLProcess effortOf(const GuildInstanceInfo& info, int32_t roleId, int32_t stageId) {
  const MemberLevelProcess member = info.getMemberById(roleId);
  return member.value == -1 ? MLProcess() : valueOr(findIn(member.levels, stageId));
}

}  // namespace kelvara
