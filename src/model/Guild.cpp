#include "model/Guild.h"

#include <algorithm>

#include "model/ClientInfoManager.h"

namespace kelvara {

namespace {

int32_t selfId() { return ClientInfoManager::instance().role.base.playerId; }

GuildMember* findMember(std::vector<GuildMember>& members, int32_t roleId) {
  const auto found = std::ranges::find(members, roleId, &GuildMember::roleId);
  return found == members.end() ? nullptr : &*found;
}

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

GuildMember* GuildManager::GetSelfMember() { return findMember(members, selfId()); }
GuildMember* GuildManager::GetChairman() { return findMember(members, guild.chairman); }
Guild::OfficeID GuildManager::GetSelfOffice() const { return guild.getMemberOffice(selfId()); }

void MemberLevelProcess::addProcess(int32_t level, int32_t a, int32_t b, int32_t c) {
  levels.try_emplace(level, MLProcess{level, a, b, c});
}

int32_t GuildInstanceInfo::getHpByConfigId(int32_t configId) const {
  const auto level = levels.find(configId);
  return level == levels.end() ? -1 : level->second.hp;
}

MemberLevelProcess GuildInstanceInfo::getMemberById(int32_t roleId) const {
  const auto member = members.find(roleId);
  return member == members.end() ? MemberLevelProcess{roleId, -1, {}} : member->second;
}

}  // namespace kelvara
