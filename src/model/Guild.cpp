#include "model/Guild.h"

#include <algorithm>

#include "base/Lookup.h"
#include "model/ClientInfoManager.h"

namespace kelvara {

namespace {

int32_t selfId() { return ClientInfoManager::instance().role.base.playerId; }

}  // namespace

Guild::OfficeID Guild::getMemberOffice(int32_t roleId) const {
  return roleId == chairman             ? Chairman
         : roleId == firstViceChairman  ? FirstViceChairman
         : roleId == secondViceChairman ? SecondViceChairman
                                        : Member;
}

int32_t GuildMember::timesContribute(const DateTime& day) const {
  return static_cast<int32_t>(std::ranges::count_if(
      contributeTimes, [&](const DateTime& time) { return DateTime::isSameDay(time, day); }));
}

GuildMember* GuildManager::GetSelfMember() {
  return findBy(members, &GuildMember::roleId, selfId());
}
GuildMember* GuildManager::GetChairman() {
  return findBy(members, &GuildMember::roleId, guild.chairman);
}
Guild::OfficeID GuildManager::GetSelfOffice() const { return guild.getMemberOffice(selfId()); }

void MemberLevelProcess::addProcess(int32_t level, int32_t a, int32_t b, int32_t c) {
  levels.try_emplace(level, MLProcess{level, a, b, c});
}

int32_t GuildInstanceInfo::getHpByConfigId(int32_t configId) const {
  const auto* level = findIn(levels, configId);
  return level ? level->hp : -1;
}

MemberLevelProcess GuildInstanceInfo::getMemberById(int32_t roleId) const {
  return valueOr(findIn(members, roleId), {roleId, -1, {}});
}

}  // namespace kelvara
