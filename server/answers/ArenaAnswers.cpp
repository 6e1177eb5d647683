#include <cmath>

#include "base/Lookup.h"
#include "config/CompeteConfig.h"
#include "config/PVPConfig.h"
#include "config/Tables.h"
#include "net/messages/ArenaMessages.h"
#include "server/Arenas.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Rankings.h"
#include "server/Replays.h"
#include "server/Rivals.h"

// The modes in which players fight each other: the arena, the match of the weekend, and the
// cross-server arena.

namespace kelvara {

namespace {

// The points of the best rival.
constexpr int64_t kBestWeekendPoints = 30'000, kBestEntirePoints = 1200,
                  kBestGlobalPoints = 900'000;

/// Three rivals ahead of that place, the best first; near the top also some behind it.
std::vector<BattlePlayerInfo> opponentsOf(int32_t place, const DeckRule& admits = {}) {
  const int32_t step = place > 12 ? 3 : 1;
  std::vector<BattlePlayerInfo> opponents;
  for (int32_t other = std::max(place - 1 - 2 * step, 1); opponents.size() < 3; other += step)
    if (other != place) opponents.push_back(rival(other, admits));
  return opponents;
}

/// Ranks bring nothing here, so a victory also pays in the coin of the mode's shop.
GeneralRewards victoryRewards(const Fought& fought, int32_t coin) {
  constexpr int32_t kCoins = 50;
  GeneralRewards rewards;
  if (!fought.won) return rewards;
  rewards.pushGold(common().PVPRewardGold);
  rewards.pushExp(common().PVPRewardExp);
  rewards.pushValue(coin, kCoins);
  return rewards;
}

// --- The arena: the winner takes the loser's place

/// A newcomer to an arena starts behind all rivals.
int32_t& arenaPlace(GameWorld& world, int32_t type) {
  return world.state<Arenas>().places.try_emplace(type, kRivals + 1).first->second;
}

DeckRule arenaRule(int32_t type) {
  return [=](const std::vector<Card>& deck) { return CompeteConfig::checkCompeteDeck(deck, type); };
}

/// The player's record of an arena, with the opponents for the present place.
DailyRankInfo& arenaOf(GameWorld& world, int32_t type) {
  DailyRankInfo& info = world.role().dailyRanks[type] = {.type = 1, .rewardKey = kRivals + 1};
  info.opponents = opponentsOf(arenaPlace(world, type), arenaRule(type));
  for (const BattlePlayerInfo& opponent : info.opponents)
    info.points.push_back(placeOfRival(opponent));
  return info;
}

void getArena(GameWorld& world, const MessageGetCompetePlayers&,
              MessageReturnGetCompetePlayers& reply) {
  const Arenas& arenas = world.state<Arenas>();
  reply.type = arenas.arenaMode;
  if (arenas.places.contains(reply.type)) reply.info = arenaOf(world, reply.type);
}

void joinArena(GameWorld& world, const MessageJoinCompete& request,
               MessageReturnJoinCompete& reply) {
  if (request.type != world.state<Arenas>().arenaMode) refuse("E_DAILY_RANK_CLOSE"_code);
  const DeckRule admits = arenaRule(request.type);
  if (!admits(currentCards(world))) refuse("E_COMPETE_DECK_ERROR"_code);
  if (!admits(localSide(world.role(), world.role().decks.defensiveDeck).cards))
    refuse("E_COMPETE_DEF_DECK_ERROR"_code);
  reply.type = request.type;
  reply.info = arenaOf(world, request.type);
}

void arenaRanking(GameWorld& world, const MessageCompeteTop10& request,
                  MessageReturnCompeteTop10& reply) {
  constexpr int32_t kRows = 10;
  const int32_t* own = findIn(world.state<Arenas>().places, request.type);
  const auto holderOf = [&](int32_t place) {
    return own && place == *own ? playerSide(world) : rival(place, arenaRule(request.type));
  };
  for (int32_t place = 1; place <= kRows; ++place) reply.top10.push_back(holderOf(place));
  if (!own) return;
  const int32_t first = std::clamp(*own - kRows / 2, 1, std::max(*own, kRivals) - kRows + 1);
  for (int32_t place = first; place < first + kRows; ++place) {
    reply.around.push_back(holderOf(place));
    reply.aroundRanks.push_back(place);
  }
}

void endCooldown(GameWorld& world, const MessageRefreshPvpTime&,
                 MessageReturnRefreshPvpTime& reply) {
  RoleBase& base = world.base();
  if (base.vipLevel < common().PVPIntervalVip) refuse("E_NOT_ENOUGH_VIP"_code);
  // A wait that has run out while the player was asked costs nothing.
  if (DateTime::timeSpan(base.arenaRefreshTime, world.now()) > 0) {
    pay(world, RewardType::Money, common().PVPIntervalCost);
    base.arenaRefreshTime = world.now();
  }
  reply = {base.arenaRefreshTime, base.money};
}

void startArena(GameWorld& world, const MessageCompeteStart& request,
                MessageReturnCompeteStart& reply) {
  CompeteMode mode;
  const DateTime now = world.now();
  if (!CompeteConfig::instance().getCompeteMode(request.type, mode) ||
      !WeekHour{mode.startdayhour, mode.enddayhour}.isIn(now.hour))
    refuse("E_DAILY_RANK_CLOSE"_code);
  const BattlePlayerInfo* opponent =
      findAt(arenaOf(world, request.type).opponents, request.opponent);
  if (!opponent) refuse("E_DAILY_RANK_PLAYERERROR"_code);
  if (!CompeteConfig::checkCompeteDeck(currentCards(world), request.type))
    refuse("E_COMPETE_DECK_ERROR"_code);
  if (now.getTime_t() < world.base().arenaRefreshTime.getTime_t()) refuse("E_PVP_ALREAD_CD"_code);
  payPP(world, mode.pp);
  world.base().arenaRefreshTime = now.addMinutes(common().PVPIntervalMinute);
  beginBattle(world, request, reply, *opponent, {request.type, request.opponent});
}

void endArena(GameWorld& world, const MessageCompeteEnd& request, MessageReturnCompeteEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.type, request.opponent});
  const BattlePlayerInfo& opponent = fought.opponent();
  int32_t& place = arenaPlace(world, request.type);
  if (fought.won) place = std::min(place, placeOfRival(opponent));
  keepReplay(world, BattleCompeteReplay{.name = opponent.name,
                                        .opponentId = opponent.playerId,
                                        .icon = opponent.icon,
                                        .level = opponent.level,
                                        .result = fought.won ? 0 : 1,
                                        .time = world.now(),
                                        .replay = fought.replay});
  reply.type = request.type;
  reply.info = arenaOf(world, request.type);
  reply.rewards = grant(world, victoryRewards(fought, RewardType::Honor));
}

// --- The match of the weekend: points, and more of them in a streak

/// The player's record of the match, with the rank and the opponents for the present points.
PVPEventInfo& weekendOf(GameWorld& world) {
  renewWeekend(world);
  PVPEventInfo& info = world.role().pvpEvent;
  const int32_t place = placeByPoints(info.points, kBestWeekendPoints);
  info.rank = info.points > 0 ? place : -1;
  info.opponents = opponentsOf(place);
  info.values.clear();
  for (const BattlePlayerInfo& opponent : info.opponents)
    info.values.push_back(PVPEventInfo::calcPts(opponent));
  return info;
}

/// Null while no match is running.
const PVPConfig* runningMatch(const GameWorld& world) {
  const auto& match = PVPConfigManager::instance().config;
  return match && isRunning(world, match->starttime, match->endtime) ? &*match : nullptr;
}

void getWeekend(GameWorld& world, const MessageGetPVPPlayers&, MessageReturnGetPVPPlayers& reply) {
  if (!runningMatch(world)) refuse("E_EVENT_CLOSE"_code);
  reply.info = weekendOf(world);
}

/// The points of this week, or of the last recorded week before it. The record stays as it is, even
/// if it is outdated: the reply to a ranking doesn't carry it.
int32_t weekendPoints(GameWorld& world, bool lastWeek) {
  const PVPEventInfo& info = world.role().pvpEvent;
  if (info.serverWord1 != weekOf(world)) return lastWeek ? info.points : 0;
  return lastWeek ? world.state<Arenas>().lastWeekendPoints : info.points;
}

void weekendRanking(GameWorld& world, const MessagePVPTop10&, MessageReturnPVPTop10& reply) {
  if (!runningMatch(world)) refuse("E_EVENT_CLOSE"_code);
  reply.rows = topTen(world, weekendPoints(world, /*lastWeek=*/false), kBestWeekendPoints);
}

void lastWeekendRanking(GameWorld& world, const MessagePVPLastTop10&,
                        MessageReturnPVPLastTop10& reply) {
  reply.points = weekendPoints(world, /*lastWeek=*/true);
  reply.rank = reply.points > 0 ? placeByPoints(reply.points, kBestWeekendPoints) : 0;
  reply.rows = topTen(world, reply.points, kBestWeekendPoints);
}

void startWeekend(GameWorld& world, const MessagePVPStart& request, MessageReturnPVPStart& reply) {
  const PVPConfig* match = runningMatch(world);
  if (!match) refuse("E_EVENT_CLOSE"_code);
  const BattlePlayerInfo* opponent = findAt(weekendOf(world).opponents, request.opponent);
  if (!opponent) refuse("E_PVPEVENT_PLAYERERROR"_code);
  payPP(world, match->ap);
  beginBattle(world, request, reply, *opponent, {request.opponent});
}

void endWeekend(GameWorld& world, const MessagePVPEnd& request, MessageReturnPVPEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.opponent});
  PVPEventInfo& info = weekendOf(world);
  const int32_t before = info.points, worth = PVPEventInfo::calcPts(fought.opponent());
  const float ratio = PVPEventInfo::calcPtsParam(info.combo);
  // In per cent, as the game shows it: a float holds 1.05 a little too small.
  if (fought.won) info.points += worth * static_cast<int32_t>(std::lround(ratio * 100)) / 100;
  GeneralRewards rewards = victoryRewards(fought, RewardType::Jade);
  addRewards(rewards, marksPassed(PVPConfigManager::instance().config->reward.points,
                                  &PtsReward::pts, before, info.points));
  reply.rewards = grant(world, rewards);
  if (fought.won) {
    reply.rewards.ptsRatio = ratio;
    reply.rewards.points = worth;
  }
  info.combo = fought.won ? info.combo + 1 : 1;
  reply.info = weekendOf(world);
}

// --- The cross-server arena: points for a victory. The rivals keep theirs.

DeckRule entireRule(GameWorld& world) {
  const int32_t type = world.state<Arenas>().entireMode;
  const int32_t pool =
      valueOr(EntireCompeteManager::instance().getEntireCompeteMode(type)).cardpool;
  return [=](const std::vector<Card>& deck) {
    return EntireCompeteManager::checkCompeteDeck(deck, type, pool);
  };
}

bool isEntireRunning(const GameWorld& world) {
  const auto& event = EntireCompeteManager::instance().config;
  return event && isRunning(world, event->starttime, event->endtime);
}

/// The player's record of the cross-server arena, with today's count and the opponents for the
/// present points. Fee and points last a week.
EntireCompeteInfo& entireOf(GameWorld& world) {
  EntireCompeteInfo& info = world.role().entireCompete;
  if (isNewDay(world, info.time)) info.battlesToday = 0;
  const int32_t week = std::exchange(info.serverWord1, weekOf(world));
  if (week >= 0 && week != info.serverWord1) info.joined = info.points = 0;
  info.opponents.clear();
  if (!info.joined || !isEntireRunning(world)) return info;
  info.opponents = opponentsOf(placeByPoints(info.points, kBestEntirePoints), entireRule(world));
  for (BattlePlayerInfo& opponent : info.opponents)
    opponent.tail = static_cast<uint32_t>(rivalPoints(placeOfRival(opponent), kBestEntirePoints));
  return info;
}

void getEntire(GameWorld& world, const MessageEntireCompeteGet&,
               MessageReturnEntireCompeteGet& reply) {
  reply = {world.state<Arenas>().entireMode, entireOf(world)};
}

void joinEntire(GameWorld& world, const MessageJoinEntireCompete&) {
  const auto& event = EntireCompeteManager::instance().config;
  // Joining is possible before it opens, but not once it is over: the fee would buy nothing.
  if (!event || (!isEntireRunning(world) && world.now().getWeekHour() >= event->starttime))
    refuse("E_ENTIRE_COMPETE_CLOSE"_code);
  EntireCompeteInfo& info = entireOf(world);
  if (info.joined) refuse("E_ENTIRE_COMPETE_PLAYERERROR"_code);
  if (info.IsDeckEmpty()) refuse("E_ENTIRE_COMPETE_DECK_ERROR"_code);
  pay(world, RewardType::Money, common().EntireCompeteMoney);
  info.joined = 1;
}

void updateEntireDeck(GameWorld& world, const MessageUpdateEntireCompeteDeck& request) {
  auto& decks = world.role().entireCompete.decks;
  if (!findAt(decks, request.index) ||
      !entireRule(world)(localSide(world.role(), request.deck).cards))
    refuse("E_ENTIRE_COMPETE_DECK_ERROR"_code);
  decks[request.index] = request.deck;
}

void entireRanking(GameWorld& world, const MessageEntireCompeteRank&,
                   MessageReturnEntireCompeteRank& reply) {
  // The record stays as it is: the reply doesn't carry it.
  const EntireCompeteInfo& info = world.role().entireCompete;
  const bool isOutdated = info.serverWord1 >= 0 && info.serverWord1 != weekOf(world);
  reply.rows = globalTopTen(world, isOutdated ? 0 : info.points, kBestEntirePoints);
}

void startEntire(GameWorld& world, const MessageEntireCompeteStart& request,
                 MessageReturnEntireCompeteStart& reply) {
  if (!isEntireRunning(world)) refuse("E_ENTIRE_COMPETE_CLOSE"_code);
  const auto& event = EntireCompeteManager::instance().config;
  EntireCompeteInfo& info = entireOf(world);
  const BattlePlayerInfo* opponent = findAt(info.opponents, request.opponent);
  if (!info.joined || !opponent) refuse("E_ENTIRE_COMPETE_PLAYERERROR"_code);
  if (!entireRule(world)(currentCards(world))) refuse("E_ENTIRE_COMPETE_DECK_ERROR"_code);
  if (info.battlesToday >= event->dailycount) refuse("E_ENTIRE_COMPETE_NOT_ENOUGH"_code);
  ++info.battlesToday;
  reply.mode = world.state<Arenas>().entireMode;
  beginBattle(world, request, reply, *opponent, {request.opponent});
}

void endEntire(GameWorld& world, const MessageEntireCompeteEnd& request,
               MessageReturnEntireCompeteEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.opponent});
  EntireCompeteInfo& info = entireOf(world);
  const BattlePlayerInfo& opponent = fought.opponent();
  const int32_t own = info.points, earlier = std::max(info.battlesToday - 1, 0);
  const auto other = static_cast<int32_t>(rivalPoints(placeOfRival(opponent), kBestEntirePoints));
  info.pointsGained = fought.won ? EntireCompeteManager::getPoint(own, other, earlier) : 0;
  info.points += info.pointsGained;
  info.enemyPoints = other;
  info.enemyPointsGained = 0;
  keepReplay(world, BattleEntireCompeteReplay{.name = opponent.name,
                                              .attackerId = world.base().playerId,
                                              .attackerServerId = 1,
                                              .icon = opponent.icon,
                                              .level = opponent.level,
                                              .result = fought.won ? 1 : 0,
                                              .defenderPoints = info.enemyPoints,
                                              .attackerPoints = info.points,
                                              .defenderPoints2 = info.enemyPointsGained,
                                              .attackerPoints2 = info.pointsGained,
                                              .time = world.now(),
                                              .replay = fought.replay});
  reply.info = entireOf(world);
  GeneralRewards rewards;
  if (fought.won) rewards.pushCrystal(common().EntireRewardCrystal);
  reply.rewards = grant(world, rewards);
}

// --- The daily boss's points on all servers

void globalRanking(GameWorld& world, const MessageGlobalRank&, MessageReturnGlobalRank& reply) {
  reply.rows = globalTopTen(world, world.role().bossEvent.points, kBestGlobalPoints);
}

const Answers kAnswers{answer<getArena>,     answer<joinArena>,        answer<arenaRanking>,
                       answer<endCooldown>,  answer<startArena>,       answer<endArena>,
                       answer<getWeekend>,   answer<weekendRanking>,   answer<lastWeekendRanking>,
                       answer<startWeekend>, answer<endWeekend>,       answer<getEntire>,
                       answer<joinEntire>,   answer<updateEntireDeck>, answer<entireRanking>,
                       answer<startEntire>,  answer<endEntire>,        answer<globalRanking>};

}  // namespace

void renewWeekend(GameWorld& world) {
  PVPEventInfo& info = world.role().pvpEvent;
  const int32_t week = weekOf(world);
  if (info.serverWord1 == week) return;
  world.state<Arenas>().lastWeekendPoints = info.points;
  info = {.serverWord1 = week};
}

}  // namespace kelvara
