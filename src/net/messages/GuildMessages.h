#pragma once

#include <array>

#include "base/DateTime.h"
#include "model/Guild.h"
#include "net/messages/SharedReplies.h"

// Guilds, their members and the guild instance, whose battles are in `BattleMessages.h`.

namespace kelvara {

struct MessageReturnGuildList {
  static constexpr int32_t typeId = 581;
  std::vector<Guild> guilds;
  std::vector<GuildApply> applies;  // the player's own
};
/// Nobody sends it: the list comes in answer to `MessageGuildInfo`.
struct MessageGuildList {
  static constexpr int32_t typeId = 580;
  using Reply = MessageReturnGuildList;
};

struct MessageReturnGuildCreate {
  static constexpr int32_t typeId = 583;
  Guild guild;
};
struct MessageGuildCreate {
  static constexpr int32_t typeId = 582;
  using Reply = MessageReturnGuildCreate;
  std::string name;
  int32_t flag = 0;
};

struct MessageReturnGuildDismiss {
  static constexpr int32_t typeId = 585;
};
struct MessageGuildDismiss {
  static constexpr int32_t typeId = 584;
  using Reply = MessageReturnGuildDismiss;
};

struct MessageReturnGuildInfo {
  static constexpr int32_t typeId = 587;
  Guild guild;
  std::vector<GuildMember> members;
  std::vector<GuildApply> applies;  // to this guild
};
/// A player without a guild receives `MessageReturnGuildList`.
struct MessageGuildInfo {
  static constexpr int32_t typeId = 586;
  using Reply = MessageReturnGuildInfo;
};

struct MessageReturnGuildApply {
  static constexpr int32_t typeId = 589;
  GuildApply apply;
};
struct MessageGuildApply {
  static constexpr int32_t typeId = 588;
  using Reply = MessageReturnGuildApply;
  int32_t guild = 0;
};

struct MessageReturnGuildCancelApply {
  static constexpr int32_t typeId = 591;
  int32_t guild = 0;
};
struct MessageGuildCancelApply {
  static constexpr int32_t typeId = 590;
  using Reply = MessageReturnGuildCancelApply;
  int32_t guild = 0;
};

struct MessageReturnGuildApplyDispose {
  static constexpr int32_t typeId = 593;
  int32_t roleId = 0;
  bool accept = false;
  GuildMember member;  // the new one; meaningless unless accepted
};
/// Answers an application.
struct MessageGuildApplyDispose {
  static constexpr int32_t typeId = 592;
  using Reply = MessageReturnGuildApplyDispose;
  int32_t roleId = 0;
  bool accept = true;
};

struct MessageReturnGuildSetOffice {
  static constexpr int32_t typeId = 595;
  Guild guild;
};
struct MessageGuildSetOffice {
  static constexpr int32_t typeId = 594;
  using Reply = MessageReturnGuildSetOffice;
  int32_t roleId = 0;
  int32_t office = Guild::Member;
};

struct MessageReturnGuildSetNotice {
  static constexpr int32_t typeId = 597;
  std::string notice;
};
struct MessageGuildSetNotice {
  static constexpr int32_t typeId = 596;
  using Reply = MessageReturnGuildSetNotice;
  std::string notice;
};

struct MessageReturnGuildSetDecl {
  static constexpr int32_t typeId = 599;
  std::string declaration;
};
struct MessageGuildSetDecl {
  static constexpr int32_t typeId = 598;
  using Reply = MessageReturnGuildSetDecl;
  std::string declaration;
};

struct MessageReturnGuildSetFlag {
  static constexpr int32_t typeId = 601;
  int32_t flag = 0;
};
struct MessageGuildSetFlag {
  static constexpr int32_t typeId = 600;
  using Reply = MessageReturnGuildSetFlag;
  int32_t flag = 0;
};

struct MessageReturnGuildContribute {
  static constexpr int32_t typeId = 603;
  int32_t gold = 0;          // spent
  int32_t contribution = 0;  // gained
  Guild guild;
  std::array<DateTime, 5> contributeTimes;  // of the player
};
struct MessageGuildContribute {
  static constexpr int32_t typeId = 602;
  using Reply = MessageReturnGuildContribute;
  int32_t units = 0;  // of 10,000 gold
  int32_t welfare = 0;
};

struct MessageReturnGuildKickPlayer {
  static constexpr int32_t typeId = 605;
  int32_t roleId = 0;
};
struct MessageGuildKickPlayer {
  static constexpr int32_t typeId = 604;
  using Reply = MessageReturnGuildKickPlayer;
  int32_t roleId = 0;
};

struct MessageReturnGuildExit {
  static constexpr int32_t typeId = 607;
};
struct MessageGuildExit {
  static constexpr int32_t typeId = 606;
  using Reply = MessageReturnGuildExit;
};

struct MessageReturnGuildInstanceRefresh {
  static constexpr int32_t typeId = 609;
  RoleBase base;
  GuildInstanceInfo info;
};
struct MessageGuildInstanceRefresh {
  static constexpr int32_t typeId = 608;
  using Reply = MessageReturnGuildInstanceRefresh;
};

struct MessageReturnGuildInstanceBuyChance : RoleBaseReply {
  static constexpr int32_t typeId = 615;
};
struct MessageGuildInstanceBuyChance {
  static constexpr int32_t typeId = 614;
  using Reply = MessageReturnGuildInstanceBuyChance;
};

struct MessageReturnGuildRename {
  static constexpr int32_t typeId = 617;
  std::string name;
  int32_t money = 0;  // the player's new total
};
struct MessageGuildRename {
  static constexpr int32_t typeId = 616;
  using Reply = MessageReturnGuildRename;
  std::string name;
};

using GuildMessages =
    Types<MessageGuildList, MessageGuildCreate, MessageGuildDismiss, MessageGuildInfo,
          MessageGuildApply, MessageGuildCancelApply, MessageGuildApplyDispose,
          MessageGuildSetOffice, MessageGuildSetNotice, MessageGuildSetDecl, MessageGuildSetFlag,
          MessageGuildContribute, MessageGuildKickPlayer, MessageGuildExit,
          MessageGuildInstanceRefresh, MessageGuildInstanceBuyChance, MessageGuildRename>;

}  // namespace kelvara
