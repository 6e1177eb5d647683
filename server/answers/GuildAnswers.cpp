#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "config/WordFilter.h"
#include "model/GuildRules.h"
#include "net/ErrorKeys.h"
#include "server/Answers.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

constexpr int32_t kNoGuild = "E_GUILD_NOT_HAS_GUILD"_code;
constexpr int32_t kNotAllowed = "E_GUILD_NOT_PERMISSION"_code;

constexpr int32_t kMostMembers = 30;
constexpr int32_t kPointsPerUnit = 10;  // for the welfare, the treasury and the member alike

int32_t selfId(GameWorld& world) { return world.base().playerId; }

/// The refusal for a player who is in no guild, or in an office below `lowest`.
int32_t checkOffice(GameWorld& world, Guild::OfficeID lowest) {
  const GuildRoll* roll = ownGuild(world);
  if (!roll) return kNoGuild;
  return roll->guild.getMemberOffice(selfId(world)) <= lowest ? 0 : kNotAllowed;
}

int32_t checkName(GameWorld& world, std::string name) {
  if (name.empty()) return "E_NAME_TOOSHORT"_code;
  if (findBy(guildList(world).guilds, &Guild::name, name)) return "E_GUILD_NAME_EXIST"_code;
  return WordFilter::instance().filterWord(name) ? "E_NAME_BLOCKED"_code : 0;
}

// --- Coming and going

std::string describe(GameWorld& world, const MessageGuildInfo&) {
  const GuildRoll* roll = visitGuild(world);
  return roll ? replyPackage(*roll) : replyPackage(guildList(world));
}

int32_t found(GameWorld& world, const MessageGuildCreate& request,
              MessageReturnGuildCreate& reply) {
  if (ownGuild(world)) return "E_GUILD_HAS_GUILD"_code;
  if (const int32_t result = checkName(world, request.name)) return result;
  if (const int32_t result =
          pay(world, RewardType::Money, GuildConfig::instance().getGuildCreateCost()))
    return result;
  reply.guild = foundGuild(world, request.name, request.flag).guild;
  return 0;
}

int32_t applyTo(GameWorld& world, const MessageGuildApply& request,
                MessageReturnGuildApply& reply) {
  Guilds& guilds = world.state<Guilds>();
  if (ownGuild(world)) return "E_GUILD_HAS_GUILD"_code;
  if (!guilds.byId.contains(request.guild)) return "E_GUILD_NOT_EXIST_GUILD"_code;
  if (findBy(guilds.applies, &GuildApply::guildId, request.guild)) return "E_GUILD_HAS_APPLY"_code;
  reply.apply = ownApply(world);
  reply.apply.guildId = request.guild;
  guilds.applies.push_back(reply.apply);
  return 0;
}

int32_t withdraw(GameWorld& world, const MessageGuildCancelApply& request,
                 MessageReturnGuildCancelApply& reply) {
  reply.guild = request.guild;
  const auto isMeant = [&](const GuildApply& apply) { return apply.guildId == request.guild; };
  return std::erase_if(world.state<Guilds>().applies, isMeant) ? 0 : "E_GUILD_NOT_HAS_APPLY"_code;
}

int32_t leave(GameWorld& world, const MessageGuildExit&, MessageReturnGuildExit&) {
  const GuildRoll* roll = ownGuild(world);
  if (!roll) return kNoGuild;
  if (roll->guild.chairman == selfId(world)) return "E_GUILD_CHAIRMAN_EXIT"_code;
  leaveGuild(world);
  return 0;
}

int32_t dismiss(GameWorld& world, const MessageGuildDismiss&, MessageReturnGuildDismiss&) {
  if (const int32_t result = checkOffice(world, Guild::Chairman)) return result;
  if (ownGuild(world)->members.size() > 1) return "GUILD_CHAIRMAN_EXIT"_code;
  leaveGuild(world);
  return 0;
}

// --- What officers do

int32_t answerApply(GameWorld& world, const MessageGuildApplyDispose& request,
                    MessageReturnGuildApplyDispose& reply) {
  if (const int32_t result = checkOffice(world, Guild::SecondViceChairman)) return result;
  auto& [guild, members, applies] = *ownGuild(world);
  const GuildApply* apply = findBy(applies, &GuildApply::roleId, request.roleId);
  if (!apply) return "E_GUILD_NOT_HAS_APPLY"_code;
  if (request.accept && guild.memberCount >= kMostMembers + perkOf(world, Hall::Banners))
    return "E_GUILD_MEMBER_MAX"_code;
  reply = {request.roleId, request.accept, memberFrom(*apply)};
  if (request.accept) addMember(guild, members, reply.member);
  removeApply(applies, request.roleId);
  return 0;
}

/// A chairman who gives the chair away, or loses it to a claim, is a plain member afterwards.
int32_t appoint(GameWorld& world, const MessageGuildSetOffice& request,
                MessageReturnGuildSetOffice& reply) {
  GuildRoll* roll = ownGuild(world);
  if (!roll) return kNoGuild;
  const auto member = [&](int32_t id) { return findBy(roll->members, &GuildMember::roleId, id); };
  if (!member(request.roleId)) return "E_GUILD_NOT_HAS_MEMBER"_code;
  Guild guild = roll->guild;
  const int32_t self = selfId(world);
  const bool isAllowed = request.roleId != self
                             ? guild.chairman == self
                             : request.office == Guild::Chairman &&
                                   mayClaimChair(guild, self, *member(guild.chairman), world.now());
  if (!isAllowed) return kNotAllowed;

  vacateSeat(guild, request.roleId);
  if (request.office == Guild::Chairman) {
    guild.chairman = request.roleId;
  } else if (request.office != Guild::Member) {
    int32_t& seat = guild.firstViceChairman ? guild.secondViceChairman : guild.firstViceChairman;
    if (seat != 0) return "E_GUILD_VICE_CHAIRMAN_MAX"_code;
    seat = request.roleId;
  }
  reply.guild = roll->guild = guild;
  return 0;
}

int32_t kick(GameWorld& world, const MessageGuildKickPlayer& request,
             MessageReturnGuildKickPlayer& reply) {
  GuildRoll* roll = ownGuild(world);
  if (!roll) return kNoGuild;
  if (!findBy(roll->members, &GuildMember::roleId, request.roleId))
    return "E_GUILD_NOT_HAS_MEMBER"_code;
  if (!mayManage(roll->guild, selfId(world), request.roleId)) return kNotAllowed;
  removeMember(roll->guild, roll->members, request.roleId);
  reply.roleId = request.roleId;
  return 0;
}

template <class T>
int32_t edit(GameWorld& world, T Guild::* field, const T& value, T& echo) {
  if (const int32_t result = checkOffice(world, Guild::SecondViceChairman)) return result;
  echo = ownGuild(world)->guild.*field = value;
  return 0;
}

int32_t setFlag(GameWorld& world, const MessageGuildSetFlag& request,
                MessageReturnGuildSetFlag& reply) {
  return edit(world, &Guild::flag, request.flag, reply.flag);
}

int32_t setNotice(GameWorld& world, const MessageGuildSetNotice& request,
                  MessageReturnGuildSetNotice& reply) {
  return edit(world, &Guild::notice, request.notice, reply.notice);
}

int32_t setDeclaration(GameWorld& world, const MessageGuildSetDecl& request,
                       MessageReturnGuildSetDecl& reply) {
  return edit(world, &Guild::declaration, request.declaration, reply.declaration);
}

int32_t renameGuild(GameWorld& world, const MessageGuildRename& request,
                    MessageReturnGuildRename& reply) {
  if (const int32_t result = checkOffice(world, Guild::Chairman)) return result;
  if (const int32_t result = checkName(world, request.name)) return result;
  if (const int32_t result = pay(world, RewardType::Money, common().GuildRenameMoney))
    return result;
  ownGuild(world)->guild.name = request.name;
  reply = {request.name, world.base().money};
  return 0;
}

// --- Welfare

int32_t contribute(GameWorld& world, const MessageGuildContribute& request,
                   MessageReturnGuildContribute& reply) {
  constexpr int32_t kRefusals[] = {0, "E_GUILD_CONTRIBUTE_LOCK"_code, "E_GUILD_CONTRIBUTED"_code,
                                   "E_GUILD_CONTRIBUTE_MAX"_code};  // by `Contribution`
  GuildRoll* roll = ownGuild(world);
  if (!roll) return kNoGuild;
  const GuildWelfare* welfare = GuildConfig::instance().getGuildWelfare(request.welfare);
  if (!welfare || !findAt(roll->guild.welfare, welfare->id - 1))
    return "E_GUILD_CONTRIBUTE_LOCK"_code;
  if (request.units < 1 || request.units > common().GuildContributeMax)
    return "E_GUILD_CONTRIBUTE_MAX"_code;
  GuildMember& self = ownMember(world, *roll);
  const Contribution state =
      contributionTo(*welfare, roll->guild, &self, world.base().vipLevel, world.now());
  if (const int32_t result = kRefusals[static_cast<int>(state)]) return result;
  if (goldOfUnits(request.units) > world.base().gold) return "E_NOT_ENOUGH_GOLD"_code;

  reply.gold = static_cast<int32_t>(goldOfUnits(request.units));
  world.base().gold -= reply.gold;
  reply.contribution = request.units * kPointsPerUnit * (100 + perkOf(world, Hall::Feasts)) / 100;
  grant(world, {{{.type = RewardType::Contribute, .value = reply.contribution}}});
  roll->guild.welfare[welfare->id - 1] += reply.contribution;
  addToTreasury(roll->guild, reply.contribution);
  self.contributeTimes[welfare->id - 1] = world.now();
  reply.guild = roll->guild;
  reply.contributeTimes = self.contributeTimes;
  return 0;
}

const Answers kAnswers{
    answer<describe>,    answer<found>,      answer<applyTo>,     answer<withdraw>,
    answer<leave>,       answer<dismiss>,    answer<answerApply>, answer<appoint>,
    answer<kick>,        answer<setFlag>,    answer<setNotice>,   answer<setDeclaration>,
    answer<renameGuild>, answer<contribute>,
};

}  // namespace

}  // namespace kelvara
