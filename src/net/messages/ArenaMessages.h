#pragma once

#include "model/ModeInfo.h"
#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// The arena, the ranking match of the weekend, the cross-server arena, and the ranking of all
// players. Their battles are in `BattleMessages.h`.

namespace kelvara {

struct CompeteReply {
  int32_t type = 0;  // kind of arena
  DailyRankInfo info;
};

struct MessageReturnGetCompetePlayers : CompeteReply {
  static constexpr int32_t typeId = 521;
};
struct MessageGetCompetePlayers {
  static constexpr int32_t typeId = 520;
  using Reply = MessageReturnGetCompetePlayers;
  int32_t type = 0;
};

struct MessageReturnJoinCompete : CompeteReply {
  static constexpr int32_t typeId = 523;
};
struct MessageJoinCompete {
  static constexpr int32_t typeId = 522;
  using Reply = MessageReturnJoinCompete;
  int32_t type = 0;
};

struct MessageReturnCompeteTop10 {
  static constexpr int32_t typeId = 529;
  int32_t serverWord1 = 0;
  std::vector<BattlePlayerInfo> top10;
  std::vector<BattlePlayerInfo> around;  // those ranked next to the player
  std::vector<int32_t> aroundRanks;
};
struct MessageCompeteTop10 {
  static constexpr int32_t typeId = 528;
  using Reply = MessageReturnCompeteTop10;
  int32_t type = 0;
};

struct MessageReturnRefreshPvpTime {
  static constexpr int32_t typeId = 531;
  DateTime arenaRefreshTime;
  int32_t money = 0;  // the new total
};
/// Pays to fight again at once.
struct MessageRefreshPvpTime {
  static constexpr int32_t typeId = 530;
  using Reply = MessageReturnRefreshPvpTime;
};

struct MessageReturnGetPVPPlayers {
  static constexpr int32_t typeId = 1003;
  PVPEventInfo info;
};
struct MessageGetPVPPlayers {
  static constexpr int32_t typeId = 1002;
  using Reply = MessageReturnGetPVPPlayers;
};

struct MessageReturnPVPLastTop10 : LastRankingReply<PlayerInfoTop10, int32_t> {
  static constexpr int32_t typeId = 1009;
};
struct MessagePVPLastTop10 {
  static constexpr int32_t typeId = 1008;
  using Reply = MessageReturnPVPLastTop10;
};

struct MessageReturnPVPTop10 : RankingReply<PlayerInfoTop10> {
  static constexpr int32_t typeId = 1011;
};
struct MessagePVPTop10 {
  static constexpr int32_t typeId = 1010;
  using Reply = MessageReturnPVPTop10;
};

struct MessageReturnEntireCompeteGet {
  static constexpr int32_t typeId = 1501;
  int32_t mode = 0;  // configuration of the current arena
  EntireCompeteInfo info;
};
struct MessageEntireCompeteGet {
  static constexpr int32_t typeId = 1500;
  using Reply = MessageReturnEntireCompeteGet;
};

struct MessageReturnJoinEntireCompete {
  static constexpr int32_t typeId = 1503;
};
struct MessageJoinEntireCompete {
  static constexpr int32_t typeId = 1502;
  using Reply = MessageReturnJoinEntireCompete;
};

struct MessageReturnUpdateEntireCompeteDeck {
  static constexpr int32_t typeId = 1509;
};
struct MessageUpdateEntireCompeteDeck {
  static constexpr int32_t typeId = 1508;
  using Reply = MessageReturnUpdateEntireCompeteDeck;
  static constexpr bool outlivesDay = true;
  Deck deck;
  int32_t index = 0;  // of the deck that it replaces
};

struct MessageReturnEntireCompeteRank : RankingReply<GlobalRankRecord> {
  static constexpr int32_t typeId = 1511;
};
struct MessageEntireCompeteRank {
  static constexpr int32_t typeId = 1510;
  using Reply = MessageReturnEntireCompeteRank;
};

struct MessageReturnGlobalRank : RankingReply<GlobalRankRecord> {
  static constexpr int32_t typeId = 1115;
};
struct MessageGlobalRank {
  static constexpr int32_t typeId = 1114;
  using Reply = MessageReturnGlobalRank;
};

using ArenaMessages =
    Types<MessageGetCompetePlayers, MessageJoinCompete, MessageCompeteTop10, MessageRefreshPvpTime,
          MessageGetPVPPlayers, MessagePVPLastTop10, MessagePVPTop10, MessageEntireCompeteGet,
          MessageJoinEntireCompete, MessageUpdateEntireCompeteDeck, MessageEntireCompeteRank,
          MessageGlobalRank>;

}  // namespace kelvara
