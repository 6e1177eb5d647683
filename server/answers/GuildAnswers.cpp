#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "config/WordFilter.h"
#include "model/GuildRules.h"
#include "server/Answers.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

constexpr int32_t kNotAllowed = "E_GUILD_NOT_PERMISSION"_code;

constexpr int32_t kMostMembers = 30;
constexpr int32_t kPointsPerUnit = 10;  // for the welfare, the treasury and the member alike

int32_t selfId(GameWorld& world) { return world.base().playerId; }

/// The player's guild. A player whose office in it is below `lowest` is refused.
GuildRoll& guildOfOfficer(GameWorld& world, Guild::OfficeID lowest) {
  GuildRoll& roll = needGuild(world);
  if (roll.guild.getMemberOffice(selfId(world)) > lowest) refuse(kNotAllowed);
  return roll;
}

void checkName(GameWorld& world, std::string name) {
  if (name.empty()) refuse("E_NAME_TOOSHORT"_code);
  if (findBy(guildList(world).guilds, &Guild::name, name)) refuse("E_GUILD_NAME_EXIST"_code);
  if (WordFilter::instance().filterWord(name)) refuse("E_NAME_BLOCKED"_code);
}

// --- Coming and going

std::string describe(GameWorld& world, const MessageGuildInfo&) {
  const GuildRoll* roll = visitGuild(world);
  return roll ? replyPackage(*roll) : replyPackage(guildList(world));
}

void found(GameWorld& world, const MessageGuildCreate& request, MessageReturnGuildCreate& reply) {
  if (ownGuild(world)) refuse("E_GUILD_HAS_GUILD"_code);
  checkName(world, request.name);
  pay(world, RewardType::Money, GuildConfig::instance().getGuildCreateCost());
  reply.guild = foundGuild(world, request.name, request.flag).guild;
}

void applyTo(GameWorld& world, const MessageGuildApply& request, MessageReturnGuildApply& reply) {
  Guilds& guilds = world.state<Guilds>();
  if (ownGuild(world)) refuse("E_GUILD_HAS_GUILD"_code);
  if (!guilds.byId.contains(request.guild)) refuse("E_GUILD_NOT_EXIST_GUILD"_code);
  if (findBy(guilds.applies, &GuildApply::guildId, request.guild)) refuse("E_GUILD_HAS_APPLY"_code);
  reply.apply = ownApply(world);
  reply.apply.guildId = request.guild;
  guilds.applies.push_back(reply.apply);
}

void withdraw(GameWorld& world, const MessageGuildCancelApply& request,
              MessageReturnGuildCancelApply& reply) {
  reply.guild = request.guild;
  const auto isMeant = [&](const GuildApply& apply) { return apply.guildId == request.guild; };
  if (!std::erase_if(world.state<Guilds>().applies, isMeant)) refuse("E_GUILD_NOT_HAS_APPLY"_code);
}

void leave(GameWorld& world, const MessageGuildExit&) {
  const GuildRoll& roll = needGuild(world);
  if (roll.guild.chairman == selfId(world)) refuse("E_GUILD_CHAIRMAN_EXIT"_code);
  leaveGuild(world);
}

void dismiss(GameWorld& world, const MessageGuildDismiss&) {
  if (guildOfOfficer(world, Guild::Chairman).members.size() > 1) refuse("GUILD_CHAIRMAN_EXIT"_code);
  leaveGuild(world);
}

// --- What officers do

void answerApply(GameWorld& world, const MessageGuildApplyDispose& request,
                 MessageReturnGuildApplyDispose& reply) {
  auto& [guild, members, applies] = guildOfOfficer(world, Guild::SecondViceChairman);
  const GuildApply* apply = findBy(applies, &GuildApply::roleId, request.roleId);
  if (!apply) refuse("E_GUILD_NOT_HAS_APPLY"_code);
  if (request.accept && guild.memberCount >= kMostMembers + perkOf(world, Hall::Banners))
    refuse("E_GUILD_MEMBER_MAX"_code);
  reply = {request.roleId, request.accept, memberFrom(*apply)};
  if (request.accept) addMember(guild, members, reply.member);
  removeApply(applies, request.roleId);
}

/// A chairman who gives the chair away, or loses it to a claim, is a plain member afterwards.
void appoint(GameWorld& world, const MessageGuildSetOffice& request,
             MessageReturnGuildSetOffice& reply) {
  GuildRoll& roll = needGuild(world);
  const auto member = [&](int32_t id) { return findBy(roll.members, &GuildMember::roleId, id); };
  if (!member(request.roleId)) refuse("E_GUILD_NOT_HAS_MEMBER"_code);
  Guild guild = roll.guild;
  const int32_t self = selfId(world);
  const bool isAllowed = request.roleId != self
                             ? guild.chairman == self
                             : request.office == Guild::Chairman &&
                                   mayClaimChair(guild, self, *member(guild.chairman), world.now());
  if (!isAllowed) refuse(kNotAllowed);

  vacateSeat(guild, request.roleId);
  if (request.office == Guild::Chairman) {
    guild.chairman = request.roleId;
  } else if (request.office != Guild::Member) {
    int32_t& seat = guild.firstViceChairman ? guild.secondViceChairman : guild.firstViceChairman;
    if (seat != 0) refuse("E_GUILD_VICE_CHAIRMAN_MAX"_code);
    seat = request.roleId;
  }
  reply.guild = roll.guild = guild;
}

void kick(GameWorld& world, const MessageGuildKickPlayer& request,
          MessageReturnGuildKickPlayer& reply) {
  GuildRoll& roll = needGuild(world);
  if (!findBy(roll.members, &GuildMember::roleId, request.roleId))
    refuse("E_GUILD_NOT_HAS_MEMBER"_code);
  if (!mayManage(roll.guild, selfId(world), request.roleId)) refuse(kNotAllowed);
  removeMember(roll.guild, roll.members, request.roleId);
  reply.roleId = request.roleId;
}

template <class T>
void edit(GameWorld& world, T Guild::* field, const T& value, T& echo) {
  echo = guildOfOfficer(world, Guild::SecondViceChairman).guild.*field = value;
}

void setFlag(GameWorld& world, const MessageGuildSetFlag& request,
             MessageReturnGuildSetFlag& reply) {
  edit(world, &Guild::flag, request.flag, reply.flag);
}

void setNotice(GameWorld& world, const MessageGuildSetNotice& request,
               MessageReturnGuildSetNotice& reply) {
  edit(world, &Guild::notice, request.notice, reply.notice);
}

void setDeclaration(GameWorld& world, const MessageGuildSetDecl& request,
                    MessageReturnGuildSetDecl& reply) {
  edit(world, &Guild::declaration, request.declaration, reply.declaration);
}

void renameGuild(GameWorld& world, const MessageGuildRename& request,
                 MessageReturnGuildRename& reply) {
  Guild& guild = guildOfOfficer(world, Guild::Chairman).guild;
  checkName(world, request.name);
  pay(world, RewardType::Money, common().GuildRenameMoney);
  guild.name = request.name;
  reply = {request.name, world.base().money};
}

// --- Welfare

void contribute(GameWorld& world, const MessageGuildContribute& request,
                MessageReturnGuildContribute& reply) {
  constexpr int32_t kRefusals[] = {0, "E_GUILD_CONTRIBUTE_LOCK"_code, "E_GUILD_CONTRIBUTED"_code,
                                   "E_GUILD_CONTRIBUTE_MAX"_code};  // by `Contribution`
  GuildRoll& roll = needGuild(world);
  const GuildWelfare* welfare = GuildConfig::instance().getGuildWelfare(request.welfare);
  if (!welfare || !findAt(roll.guild.welfare, welfare->id - 1))
    refuse("E_GUILD_CONTRIBUTE_LOCK"_code);
  if (request.units < 1 || request.units > common().GuildContributeMax)
    refuse("E_GUILD_CONTRIBUTE_MAX"_code);
  GuildMember& self = ownMember(world, roll);
  const Contribution state =
      contributionTo(*welfare, roll.guild, &self, world.base().vipLevel, world.now());
  if (const int32_t result = kRefusals[static_cast<int>(state)]) refuse(result);
  if (goldOfUnits(request.units) > world.base().gold) refuse("E_NOT_ENOUGH_GOLD"_code);

  reply.gold = static_cast<int32_t>(goldOfUnits(request.units));
  world.base().gold -= reply.gold;
  reply.contribution = request.units * kPointsPerUnit * (100 + perkOf(world, Hall::Feasts)) / 100;
  grant(world, {{{.type = RewardType::Contribute, .value = reply.contribution}}});
  roll.guild.welfare[welfare->id - 1] += reply.contribution;
  addToTreasury(roll.guild, reply.contribution);
  self.contributeTimes[welfare->id - 1] = world.now();
  reply.guild = roll.guild;
  reply.contributeTimes = self.contributeTimes;
}

const Answers kAnswers{
    answer<describe>,    answer<found>,      answer<applyTo>,     answer<withdraw>,
    answer<leave>,       answer<dismiss>,    answer<answerApply>, answer<appoint>,
    answer<kick>,        answer<setFlag>,    answer<setNotice>,   answer<setDeclaration>,
    answer<renameGuild>, answer<contribute>,
};

}  // namespace

}  // namespace kelvara
