#include "server/Guilds.h"

#include <algorithm>

#include "model/GuildRules.h"
#include "server/GuildPurse.h"
#include "server/Refusal.h"
#include "server/Rivals.h"

namespace kelvara {

namespace {

constexpr int32_t kMoneyPerLevel = 500, kTopLevel = 10;
constexpr int64_t kSecondsToAccept = 60;

// The best rivals are members, five to a guild. Those after them apply, three to a guild.
constexpr int32_t kMembersEach = 5, kApplicantsEach = 3;

constexpr struct {
  const char *name, *declaration, *notice;
  int32_t money;
} kMadeUp[] = {
    {"Beacon", "Keep it burning", "The vaults open at nine.", 1700},
    {"Tidals", "In with the sea", "Give to the halls first.", 3200},
    {"Embers", "Small but hot", "Welcome, all of you!", 600},
    {"Rooks", "Room for more", "", 0},
};
constexpr int32_t kFirstApplicant = 1 + std::ssize(kMadeUp) * kMembersEach;
// The chairman of the first guild has left for good, so that the chair can be claimed.
constexpr int32_t kGoneForGood = 1;

GuildApply applyOf(int32_t place, int32_t guildId, const DateTime& time) {
  const BattlePlayerInfo player = rival(place);
  return {.name = player.name,
          .roleId = player.playerId,
          .level = player.level,
          .icon = player.icon,
          .guildId = guildId,
          .time = time};
}

GuildRoll& addGuild(GameWorld& world, Guilds& guilds, Guild guild) {
  guild.id = ++guilds.lastId;
  addToTreasury(guild, 0);
  GuildRoll& roll = guilds.byId[guild.id] = {.guild = guild};
  const auto others = static_cast<int32_t>(guilds.byId.size()) - 1;
  for (int32_t i = 0; i < kApplicantsEach; ++i)
    roll.applies.push_back(
        applyOf(kFirstApplicant + others * kApplicantsEach + i, guild.id, world.now()));
  return roll;
}

/// The made-up members log in at the same hour of every day.
void logInDaily(GuildMember& member, const DateTime& now) {
  if (placeOfRival({.playerId = member.roleId}) == kGoneForGood) return;
  const TimeSpan away(DateTime::timeSpan(now, member.lastLogin));
  member.lastLogin = member.lastLogin.addDays(static_cast<int32_t>(away.totalDays()));
}

GuildRoll& admit(GameWorld& world, int32_t guildId) {
  Guilds& guilds = world.state<Guilds>();
  GuildRoll& roll = guilds.byId.at(guildId);
  addMember(roll.guild, roll.members, memberFrom(ownApply(world)));
  guilds.ownId = guildId;
  guilds.applies.clear();
  return *ownGuild(world);
}

}  // namespace

void Guilds::start(GameWorld& world) {
  int32_t place = 0;
  for (const auto& [name, declaration, notice, money] : kMadeUp) {
    auto& [guild, members, applicants] = addGuild(
        world, *this, {.name = name, .notice = notice, .declaration = declaration, .money = money});
    for (int32_t i = 0; i < kMembersEach; ++i) {
      GuildMember member = memberFrom(applyOf(++place, guild.id, world.now().addHours(-7 * i)));
      member.contribution = member.totalContribution = money / (2 + i);
      addMember(guild, members, member);
    }
    guild.flag = members[0].icon;
    guild.chairman = members[0].roleId;
    guild.firstViceChairman = members[1].roleId;
    guild.welfare = {money, money / 3};
  }
}

GuildRoll* ownGuild(GameWorld& world) {
  Guilds& guilds = world.state<Guilds>();
  if (guilds.ownId == 0) return nullptr;
  GuildRoll& roll = guilds.byId.at(guilds.ownId);
  for (GuildMember& member : roll.members) logInDaily(member, world.now());
  GuildMember& self = ownMember(world, roll);
  self.name = world.base().name;
  self.level = world.base().level;
  self.icon = world.base().headIcon;
  self.contribution = world.state<GuildPurse>().contribution;
  self.lastLogin = world.now();
  return &roll;
}

GuildRoll& needGuild(GameWorld& world) {
  GuildRoll* roll = ownGuild(world);
  if (!roll) refuse("E_GUILD_NOT_HAS_GUILD"_code);
  return *roll;
}

GuildRoll* visitGuild(GameWorld& world) {
  const std::vector<GuildApply>& applies = world.state<Guilds>().applies;
  if (!applies.empty()) {
    const int64_t waited = DateTime::timeSpan(world.now(), applies[0].time);
    const bool wasClockAhead = waited < 0;
    if (waited >= kSecondsToAccept || wasClockAhead) return &admit(world, applies[0].guildId);
  }
  return ownGuild(world);
}

GuildMember& ownMember(GameWorld& world, GuildRoll& roll) {
  return *std::ranges::find(roll.members, world.base().playerId, &GuildMember::roleId);
}

MessageReturnGuildList guildList(GameWorld& world) {
  const Guilds& guilds = world.state<Guilds>();
  MessageReturnGuildList list{.applies = guilds.applies};
  for (const auto& [id, roll] : guilds.byId) list.guilds.push_back(roll.guild);
  return list;
}

GuildRoll& joinGuild(GameWorld& world, Guild::OfficeID office) {
  if (GuildRoll* own = ownGuild(world)) return *own;
  constexpr int32_t Guild::* kSeats[] = {&Guild::chairman, &Guild::firstViceChairman,
                                         &Guild::secondViceChairman};
  GuildRoll& roll = admit(world, world.state<Guilds>().byId.begin()->first);
  if (isOfficer(office)) roll.guild.*kSeats[office] = world.base().playerId;
  return roll;
}

GuildRoll& foundGuild(GameWorld& world, const std::string& name, int32_t flag) {
  const Guild guild{.name = name, .flag = flag, .chairman = world.base().playerId};
  return admit(world, addGuild(world, world.state<Guilds>(), guild).guild.id);
}

void leaveGuild(GameWorld& world) {
  Guilds& guilds = world.state<Guilds>();
  GuildRoll& roll = guilds.byId.at(guilds.ownId);
  removeMember(roll.guild, roll.members, world.base().playerId);
  if (roll.members.empty()) guilds.byId.erase(guilds.ownId);
  guilds.ownId = 0;
  world.state<GuildPurse>() = {};
}

GuildApply ownApply(GameWorld& world) {
  const RoleBase& base = world.base();
  return {.name = base.name,
          .roleId = base.playerId,
          .level = base.level,
          .icon = base.headIcon,
          .time = world.now()};
}

GuildMember memberFrom(const GuildApply& apply) {
  return {.name = apply.name,
          .roleId = apply.roleId,
          .level = apply.level,
          .icon = apply.icon,
          .lastLogin = apply.time};
}

int32_t perkOf(GameWorld& world, Hall::Id hall) {
  const GuildRoll* roll = ownGuild(world);
  const GuildWelfareLevel* level = roll ? welfareLevelOf(roll->guild, hall) : nullptr;
  if (!level) return 0;
  const Guild::OfficeID office = roll->guild.getMemberOffice(world.base().playerId);
  if (office == Guild::Chairman) return level->chairman;
  return isOfficer(office) ? level->vice : level->value;
}

void creditGuild(GameWorld& world, const GeneralRewardsReturn& gains) {
  if (gains.contribute == 0 && gains.wood == 0 && gains.stone == 0) return;
  world.state<GuildPurse>().contribution += gains.contribute;
  GuildRoll* roll = ownGuild(world);
  if (!roll) return;
  ownMember(world, *roll).totalContribution += gains.contribute;
  roll->guild.carriedA += gains.wood;
  roll->guild.carriedB += gains.stone;
}

void addToTreasury(Guild& guild, int32_t money) {
  guild.money += money;
  guild.level = std::min(1 + guild.money / kMoneyPerLevel, kTopLevel);
}

}  // namespace kelvara
