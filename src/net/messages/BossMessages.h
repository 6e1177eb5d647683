#pragma once

#include "model/Guild.h"
#include "model/ModeInfo.h"
#include "net/messages/SharedReplies.h"

// The boss of the day and the guild boss. Their battles are in `BattleMessages.h`.

namespace kelvara {

struct MessageReturnBossTop10 : RankingReply<PlayerInfoTop10> {
  static constexpr int32_t typeId = 1101;
};
struct MessageBossTop10 {
  static constexpr int32_t typeId = 1100;
  using Reply = MessageReturnBossTop10;
};

struct MessageReturnBossGetPlayer {
  static constexpr int32_t typeId = 1103;
  BossEventInfo info;
};
struct MessageBossGetPlayer {
  static constexpr int32_t typeId = 1102;
  using Reply = MessageReturnBossGetPlayer;
};

struct MessageReturnBossLastTop10 : LastRankingReply<PlayerInfoTop10, int64_t> {
  static constexpr int32_t typeId = 1109;
};
struct MessageBossLastTop10 {
  static constexpr int32_t typeId = 1108;
  using Reply = MessageReturnBossLastTop10;
};

struct MessageReturnBossWeekTop10 : RankingReply<PlayerInfoTop10> {
  static constexpr int32_t typeId = 1111;
};
struct MessageBossWeekTop10 {
  static constexpr int32_t typeId = 1110;
  using Reply = MessageReturnBossWeekTop10;
};

struct MessageReturnBossLastWeekTop10 : LastRankingReply<PlayerInfoTop10, int64_t> {
  static constexpr int32_t typeId = 1113;
};
struct MessageBossLastWeekTop10 {
  static constexpr int32_t typeId = 1112;
  using Reply = MessageReturnBossLastWeekTop10;
};

struct MessageReturnGuildBossTop10 : RankingReply<GuildBossInfo> {
  static constexpr int32_t typeId = 1201;
};
struct MessageGuildBossTop10 {
  static constexpr int32_t typeId = 1200;
  using Reply = MessageReturnGuildBossTop10;
};

struct MessageReturnGuildBossGetPlayer {
  static constexpr int32_t typeId = 1203;
  GuildBossEventInfo info;
};
struct MessageGuildBossGetPlayer {
  static constexpr int32_t typeId = 1202;
  using Reply = MessageReturnGuildBossGetPlayer;
};

struct MessageReturnGuildBossLastTop10 : LastRankingReply<GuildBossInfo, int32_t> {
  static constexpr int32_t typeId = 1209;
};
struct MessageGuildBossLastTop10 {
  static constexpr int32_t typeId = 1208;
  using Reply = MessageReturnGuildBossLastTop10;
};

using BossMessages = Types<MessageBossTop10, MessageBossGetPlayer, MessageBossLastTop10,
                           MessageBossWeekTop10, MessageBossLastWeekTop10, MessageGuildBossTop10,
                           MessageGuildBossGetPlayer, MessageGuildBossLastTop10>;

}  // namespace kelvara
