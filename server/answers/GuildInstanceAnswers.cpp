#include "model/GuildRules.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

struct GuildInstance {
  static constexpr const char* kName = "guild instance";
  GuildInstanceInfo info;  // `value1` is its guild, `value2` its week
  DateTime chancesDay;
};

/// The instance of the player's guild. The bosses heal every week, and the player's chances come
/// back every day.
GuildInstanceInfo& instanceOf(GameWorld& world) {
  auto& [info, chancesDay] = world.state<GuildInstance>();
  const int32_t guildId = world.state<Guilds>().ownId, week = weekOf(world);
  if (info.value1 != guildId || info.value2 != week)
    info = {.value1 = guildId, .value2 = week, .time = world.now()};
  if (isNewDay(world, chancesDay)) {
    world.base().guildInstanceChances = GuildInstanceConfig::instance().count;
    world.base().guildInstanceResetCount = 0;
    info.members.clear();
  }
  return info;
}

void refresh(GameWorld& world, const MessageGuildInstanceRefresh&,
             MessageReturnGuildInstanceRefresh& reply) {
  needGuild(world);
  reply.info = instanceOf(world);
}

void buyChances(GameWorld& world, const MessageGuildInstanceBuyChance&) {
  const GuildRoll& roll = needGuild(world);
  const GuildInstanceInfo& info = instanceOf(world);
  const GuildInstanceConfig& table = GuildInstanceConfig::instance();
  RoleBase& base = world.base();
  if (base.guildInstanceChances > 0) refuse("E_GUILD_INSTANCE_NONEED_RECOVER_CHANCE"_code);
  if (!isRunning(world, table)) refuse("E_EVENT_CLOSE"_code);  // they would expire unused
  const bool isAnyoneLeft = std::ranges::any_of(table.stages, [&](const auto& entry) {
    return roll.guild.level >= entry.second.unlockLevel && bossHpOf(info, entry.second) > 0;
  });
  if (!isAnyoneLeft) refuse("E_GUILD_INSTANCE_HPZERO"_code);
  pay(world, RewardType::Money, table.getResetChanceCost(base.guildInstanceResetCount));
  ++base.guildInstanceResetCount;
  base.guildInstanceChances = table.count;
}

void startStage(GameWorld& world, const MessageGuildInstanceStart& request,
                MessageReturnGuildInstanceStart& reply) {
  const GuildInstanceConfig& table = GuildInstanceConfig::instance();
  const GuildInstanceDetailConfig* stage = table.getInstanceById(request.stage);
  if (!stage) refuse("E_GUILD_INSTANCE_CONFIG_ERROR"_code);
  const GuildRoll& roll = needGuild(world);
  if (roll.guild.level < stage->unlockLevel) refuse("E_GUILD_INSTANCE_LOCKED"_code);
  if (!isRunning(world, table)) refuse("E_EVENT_CLOSE"_code);
  const GuildInstanceInfo& info = instanceOf(world);
  if (request.progress != info.value2) refuse("E_GUILD_INSTANCE_ID_ERROR"_code);
  reply.bossIndex = stage->bossPos;
  reply.bossHp = reply.bossCardHp = bossHpOf(info, *stage);
  if (reply.bossHp < 1) refuse("E_GUILD_INSTANCE_HPZERO"_code);
  if (!pay(world.base().guildInstanceChances, 1)) refuse("E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH"_code);
  beginBattle(world, request, reply, stage->battle, {request.progress, request.stage});
}

/// Every fight is rewarded. The last blow brings more, for the player and for the guild.
void endStage(GameWorld& world, const MessageGuildInstanceEnd& request,
              MessageReturnGuildInstanceEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.progress, request.stage});
  GuildInstanceInfo& info = instanceOf(world);
  if (request.progress != info.value2) refuse("E_EVENT_CLOSE"_code);
  const GuildInstanceDetailConfig& stage =
      *GuildInstanceConfig::instance().getInstanceById(request.stage);
  GeneralRewards rewards = stage.reward;
  // Below 0 it would be treated as "never fought".
  const int32_t hp = std::max(bossHpOf(info, stage) - fought.bossDamage, 0);
  info.levels[stage.id].hp = hp;
  if (hp == 0) {
    addRewards(rewards, stage.slayReward);
    addRewards(rewards, stage.guildReward);
  }

  MemberLevelProcess& member = info.members[world.base().playerId];
  member.roleId = world.base().playerId;
  member.value = info.value1;
  member.addProcess(stage.id, 0, 0, 0);
  ++member.levels[stage.id].chancesUsed;
  member.levels[stage.id].damage += fought.bossDamage;
  reply.info = info;
  reply.damage = fought.bossDamage;
  reply.rewards = grant(world, rewards);
}

const Answers kAnswers{answer<refresh>, answer<buyChances>, answer<startStage>, answer<endStage>};

}  // namespace

}  // namespace kelvara
