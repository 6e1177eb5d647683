#include "config/StageConfig.h"
#include "net/ErrorKeys.h"
#include "server/Battles.h"

namespace kelvara {

namespace {

struct GuildInstance {
  static constexpr const char* kName = "guild instance";
  GuildInstanceInfo info;  // its second value is the week that it holds for
  DateTime chancesDay;

  static bool fields(auto& self, auto& io) { return io(self.info, self.chancesDay); }
};

/// The bosses heal with every week, and the player's chances come back with every day.
GuildInstanceInfo& instanceOf(GameWorld& world) {
  const GuildInstanceConfig& table = GuildInstanceConfig::instance();
  auto& [info, chancesDay] = world.state<GuildInstance>();
  if (const int32_t week = weekOf(world); info.value2 != week) {
    info = {.value2 = week, .time = world.now()};
    for (const auto& [id, stage] : table.stages) info.levels[id].hp = stage.baseHP;
  }
  if (isNewDay(world, chancesDay)) {
    world.base().guildInstanceChances = table.count;
    world.base().guildInstanceResetCount = 0;
  }
  return info;
}

int32_t startStage(GameWorld& world, const MessageGuildInstanceStart& request,
                   MessageReturnGuildInstanceStart& reply) {
  const GuildInstanceConfig& table = GuildInstanceConfig::instance();
  const GuildInstanceDetailConfig* stage = table.getInstanceById(request.stage);
  if (!stage) return "E_GUILD_INSTANCE_CONFIG_ERROR"_code;
  if (!isRunning(world, table)) return "E_EVENT_CLOSE"_code;
  const GuildInstanceInfo& info = instanceOf(world);
  if (request.progress != info.value2) return "E_GUILD_INSTANCE_ID_ERROR"_code;
  reply.bossIndex = stage->bossPos;
  reply.bossHp = reply.bossCardHp = info.getHpByConfigId(stage->id);
  if (reply.bossHp < 1) return "E_GUILD_INSTANCE_HPZERO"_code;
  if (!pay(world.base().guildInstanceChances, 1)) return "E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH"_code;
  return beginBattle(world, request, reply, stage->battle, {request.progress, request.stage});
}

/// Every fight is rewarded, and the last blow once more.
int32_t endStage(GameWorld& world, const MessageGuildInstanceEnd& request,
                 MessageReturnGuildInstanceEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.progress, request.stage});
  if (fought.refusal) return fought.refusal;
  GuildInstanceInfo& info = instanceOf(world);
  if (request.progress != info.value2) return "E_EVENT_CLOSE"_code;
  const GuildInstanceDetailConfig& stage =
      *GuildInstanceConfig::instance().getInstanceById(request.stage);
  GeneralRewards rewards = stage.reward;
  if ((info.levels[stage.id].hp -= fought.bossDamage) < 1) addRewards(rewards, stage.slayReward);

  MemberLevelProcess& member = info.members[world.base().playerId];
  member.roleId = world.base().playerId;
  member.addProcess(stage.id, 0, 0, 0);
  ++member.levels[stage.id].chancesUsed;
  member.levels[stage.id].damage += fought.bossDamage;
  reply.info = info;
  reply.damage = fought.bossDamage;
  return reward(world, reply, rewards);
}

const Answers kAnswers{answer<startStage>, answer<endStage>};

}  // namespace

}  // namespace kelvara
