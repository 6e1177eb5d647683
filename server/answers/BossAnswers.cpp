#include <utility>

#include "base/Lookup.h"
#include "config/BossConfig.h"
#include "net/messages/BossMessages.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Guilds.h"
#include "server/Rankings.h"
#include "server/Rivals.h"

// The boss of the day and the guild's boss. Damage is what counts; a test fight brings nothing.

namespace kelvara {

namespace {

/// The points of the best rival.
constexpr int64_t kBestBossPoints = 300'000, kBestWeekPoints = 1'800'000;

/// The player's points in a ranking that begins again every day, or every week.
struct Tally {
  int32_t period = 0;
  int64_t points = 0;
  int64_t last = 0;  // of the latest earlier period that had any

  void turnTo(int32_t now) {
    if (std::exchange(period, now) != now && points > 0) last = std::exchange(points, 0);
  }
};

struct BossTallies {
  static constexpr const char* kName = "bosses";
  Tally day, week, guild;
};

BossTallies& talliesOf(GameWorld& world) {
  BossTallies& tallies = world.state<BossTallies>();
  tallies.day.turnTo(dayOf(world));
  tallies.week.turnTo(weekOf(world));
  tallies.guild.turnTo(dayOf(world));
  return tallies;
}

/// The boss's side carries its id and day, which identify it when the battle ends, however late.
BattlePlayerInfo sideOf(const GameWorld& world, const BossShowInfo& boss) {
  BattlePlayerInfo side = boss.battle;
  side.playerId = boss.id;
  side.tail = dayOf(world);
  return side;
}

/// The boss and all records begin again at midnight: damage to yesterday's boss doesn't count.
bool isOfToday(const GameWorld& world, const Fought& fought) {
  return fought.opponent().tail == static_cast<uint32_t>(dayOf(world));
}

/// Takes a chance, or the price of a test fight.
template <class Info>
void enter(GameWorld& world, Info& info, const BossConfig& event, const BossShowInfo& boss,
           bool test) {
  if (!BossShowInfoManager::checkDeck(currentCards(world), boss))
    refuse("E_BOSSEVENT_DECK_ERROR"_code);
  if (test) {
    const int32_t* price = findAt(event.testPrices, info.testCount);
    if (!price) refuse("E_BOSSEVENT_NOT_ENOUGH_FIGHTTEST"_code);
    pay(world, RewardType::Money, *price);
    ++info.testCount;
  } else if (!pay(info.chancesLeft, 1)) {
    refuse("E_BOSSEVENT_NOT_ENOUGH_CHANCE"_code);
  }
}

void showPoints(GeneralRewardsReturn& gained, const Fought& fought, float ratio) {
  gained.ptsRatio = ratio;
  gained.points = static_cast<int32_t>(static_cast<float>(fought.bossDamage) * ratio);
}

/// Resets a record that is left from another day; true if it was.
template <class Info>
bool renew(const GameWorld& world, Info& info, const BossConfig& event) {
  const int32_t today = dayOf(world);
  if (info.serverWord1 == today) return false;
  info.clear();
  info.serverWord1 = today;
  info.chancesLeft = event.maxfight;
  return true;
}

// --- The boss of the day

BossEventInfo& bossOf(GameWorld& world, const BossConfig& event) {
  renew(world, world.role().bossEvent, event);
  return world.role().bossEvent;
}

void getBoss(GameWorld& world, const MessageBossGetPlayer&, MessageReturnBossGetPlayer& reply) {
  const auto& event = BossConfigManager::instance().config;
  if (!event) refuse("E_EVENT_CLOSE"_code);
  reply.info = bossOf(world, *event);
}

void startBoss(GameWorld& world, const MessageBossStart& request, MessageReturnBossStart& reply) {
  const auto& event = BossConfigManager::instance().config;
  BossShowInfo boss;
  if (!event || !BossShowInfoManager::instance().getBossShowInfo(event->getNowBoss().bossid, boss))
    refuse("E_EVENT_CLOSE"_code);
  enter(world, bossOf(world, *event), *event, boss, request.test);
  reply.bossIndex = boss.bossPos;
  reply.bossHp = boss.baseHP;
  beginBattle(world, request, reply, sideOf(world, boss), {request.test});
}

/// Each damage milestone gives its reward when the day's total reaches it.
void endBoss(GameWorld& world, const MessageBossEnd& request, MessageReturnBossEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.test});
  const BossConfig& event = *BossConfigManager::instance().config;
  BossEventInfo& info = bossOf(world, event);
  const bool counts = !request.test && isOfToday(world, fought);
  const int64_t total = info.totalDamage + (counts ? fought.bossDamage : 0);
  reply.rewards =
      grant(world, marksPassed(event.slayRewards, &BossBonus::damage, info.totalDamage, total));
  if (counts || request.test)
    showPoints(reply.rewards, fought,
               BossEventInfo::calcPtsParam(fought.player(), fought.opponent().playerId));
  if (counts) {
    info.totalDamage = total;
    info.points += reply.rewards.points;
    info.highScore = std::max(info.highScore, reply.rewards.points);
    info.rank = placeByPoints(info.points, kBestBossPoints);
    BossTallies& tallies = talliesOf(world);
    tallies.day.points = info.points;
    tallies.week.points += reply.rewards.points;
  }
  reply.info = info;
}

// --- The guild's boss, which keeps its wounds

BossInfo unhurt(const GameWorld& world, const BossShowInfo& boss) {
  return {.id = boss.id, .hp = boss.baseHP, .maxHp = boss.baseHP, .time = world.now()};
}

GuildBossEventInfo& guildBossOf(GameWorld& world, const GuildBossConfig& event) {
  GuildBossEventInfo& info = world.role().guildBossEvent;
  if (renew(world, info, event)) {
    info.guildPoints = 0;
    info.boss = {};
  }
  BossShowInfo boss;
  if (BossShowInfoManager::instance().getGuildBossShowInfo(event.getNowBoss().bossid, boss) &&
      boss.id != info.boss.id)
    info.boss = unhurt(world, boss);
  return info;
}

/// Between two bosses it shows the next one.
void getGuildBoss(GameWorld& world, const MessageGuildBossGetPlayer&,
                  MessageReturnGuildBossGetPlayer& reply) {
  needGuild(world);
  const auto& event = GuildBossConfigManager::instance().config;
  if (!event) refuse("E_EVENT_CLOSE"_code);
  GuildBossEventInfo& info = guildBossOf(world, *event);
  BossShowInfo next;
  if (event->getNowBoss().bossid == 0 &&
      BossShowInfoManager::instance().getGuildBossShowInfo(event->getNextBoss().bossid, next))
    info.boss = unhurt(world, next);
  reply.info = info;
}

void startGuildBoss(GameWorld& world, const MessageGuildBossStart& request,
                    MessageReturnGuildBossStart& reply) {
  needGuild(world);
  const auto& event = GuildBossConfigManager::instance().config;
  BossShowInfo boss;
  if (!event ||
      !BossShowInfoManager::instance().getGuildBossShowInfo(event->getNowBoss().bossid, boss))
    refuse("E_EVENT_CLOSE"_code);
  if (request.boss != boss.id) refuse("E_BOSSEVENT_BOSS_ID_DIFF"_code);
  GuildBossEventInfo& info = guildBossOf(world, *event);
  enter(world, info, *event, boss, request.test);
  reply.boss = info.boss;
  reply.bossIndex = boss.bossPos;
  beginBattle(world, request, reply, sideOf(world, boss), {request.boss, request.test});
}

/// A boss that is slain rises again at once.
void endGuildBoss(GameWorld& world, const MessageGuildBossEnd& request,
                  MessageReturnGuildBossEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.boss, request.test});
  const GuildBossConfig& event = *GuildBossConfigManager::instance().config;
  GuildBossEventInfo& info = guildBossOf(world, event);
  const bool counts = !request.test && isOfToday(world, fought) && info.boss.id == request.boss;
  const bool isSlain = counts && fought.bossDamage >= info.boss.hp;
  reply.rewards = grant(world, isSlain ? event.slayReward : GeneralRewards());
  if (counts || request.test)
    showPoints(reply.rewards, fought,
               GuildBossEventInfo::CalcPtsParam(fought.player(), request.boss));
  if (counts) {
    info.boss.hp = isSlain ? info.boss.maxHp : info.boss.hp - fought.bossDamage;
    info.points += reply.rewards.points;
    info.guildPoints += reply.rewards.points;
    info.rank = placeByPoints(info.guildPoints, kBestBossPoints);
    talliesOf(world).guild.points = info.guildPoints;
  }
  reply.info = info;
}

// --- The rankings

void addRow(std::vector<PlayerInfoTop10>& rows, const PlayerInfoTop10& row) { rows.push_back(row); }

void addRow(std::vector<GuildBossInfo>& rows, const PlayerInfoTop10& row) {
  rows.push_back({.name = row.player.name,
                  .level = row.player.level,
                  .icon = row.player.icon,
                  .points = static_cast<int32_t>(row.points)});
}

/// A reply with the player's own `rank` lists the previous period, any other the current one.
template <class Request, Tally BossTallies::* which, int64_t best = kBestBossPoints>
void ranking(GameWorld& world, const Request&, typename Request::Reply& reply) {
  const Tally& tally = talliesOf(world).*which;
  int64_t points = tally.points;
  if constexpr (requires { reply.rank; }) {
    points = tally.last;
    reply.points = static_cast<decltype(reply.points)>(points);
    reply.rank = points > 0 ? placeByPoints(points, best) : 0;
  }
  for (const PlayerInfoTop10& row : topTen(world, points, best)) addRow(reply.rows, row);
}

template <class Request>
void guildRanking(GameWorld& world, const Request& request, typename Request::Reply& reply) {
  needGuild(world);
  ranking<Request, &BossTallies::guild>(world, request, reply);
}

const Answers kAnswers{
    answer<getBoss>,
    answer<startBoss>,
    answer<endBoss>,
    answer<getGuildBoss>,
    answer<startGuildBoss>,
    answer<endGuildBoss>,
    answer<ranking<MessageBossTop10, &BossTallies::day>>,
    answer<ranking<MessageBossLastTop10, &BossTallies::day>>,
    answer<ranking<MessageBossWeekTop10, &BossTallies::week, kBestWeekPoints>>,
    answer<ranking<MessageBossLastWeekTop10, &BossTallies::week, kBestWeekPoints>>,
    answer<guildRanking<MessageGuildBossTop10>>,
    answer<guildRanking<MessageGuildBossLastTop10>>};

}  // namespace

}  // namespace kelvara
