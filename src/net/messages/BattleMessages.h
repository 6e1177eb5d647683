#pragma once

#include "base/DateTime.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleRandInfo.h"
#include "model/BattleSpecialInfo.h"
#include "model/Guild.h"
#include "model/ModeInfo.h"
#include "model/Progress.h"
#include "net/messages/SharedReplies.h"

// Start and end of the battles of every mode. The reply to a start brings what the engine needs to
// compute the battle on the device; the end reports its outcome, which the server checks.

namespace kelvara {

/// What every start reply holds: the opponent and the random rolls of the battle.
struct BattleSetup {
  BattlePlayerInfo opponent;
  BattleRandInfo rolls;
};

/// The last part of every end request: what the server needs to compute the battle again.
struct BattleOutcome {
  enum Result : int16_t { Lost, Won, WonWithFailedCondition, GivenUp };

  Result result = Lost;
  BattleRandInfo rolls;
  std::vector<int32_t> strategyTurns;  // when the local side cast its strategy
};

// Story, with its levels that are explored instead of fought.

/// The start of a battle that costs AP.
struct ApBattleReply {
  int16_t ap = 0;   // left after the cost
  DateTime apTime;  // from which the AP regenerate
  BattleSetup setup;
  BattleSpecialInfo special;
};
struct StoryLevelReply {
  GeneralRewardsReturn rewards;
  RoleBase base;
  LevelProcess progress;
};

struct MessageReturnBattleStart : ApBattleReply {
  static constexpr int32_t typeId = 101;
};
struct MessageBattleStart {
  static constexpr int32_t typeId = 100;
  using Reply = MessageReturnBattleStart;
  int16_t deck = 0;  // index
  int32_t level = 0, difficulty = 0;
};

struct MessageReturnBattleEnd : StoryLevelReply {
  static constexpr int32_t typeId = 103;
};
struct MessageBattleEnd {
  static constexpr int32_t typeId = 102;
  using Reply = MessageReturnBattleEnd;
  int16_t deck = 0;
  int32_t level = 0, difficulty = 0;
  BattleOutcome outcome;
};

struct MessageReturnBattleExplore : StoryLevelReply {
  static constexpr int32_t typeId = 111;
};
struct MessageBattleExplore {
  static constexpr int32_t typeId = 110;
  using Reply = MessageReturnBattleExplore;
  int32_t level = 0;
  int32_t count = 0;  // explorations at once; 0 when sent from the choice of difficulty
};

// Campaign.

struct MessageReturnCampaignStart {
  static constexpr int32_t typeId = 105;
  int32_t token = 0;  // sent back with the end
  int16_t ap = 0;
  DateTime apTime;
  BattleSetup setup;
};
struct MessageCampaignStart {
  static constexpr int32_t typeId = 104;
  using Reply = MessageReturnCampaignStart;
  int16_t deck = 0;
  int32_t campaign = 0;
};

struct MessageReturnCampaignEnd {
  static constexpr int32_t typeId = 107;
  GeneralRewardsReturn rewards;
  RoleBase base;
  DailyEventProcess progress;
};
struct MessageCampaignEnd {
  static constexpr int32_t typeId = 106;
  using Reply = MessageReturnCampaignEnd;
  int16_t deck = 0;
  int32_t campaign = 0;
  int32_t token = 0;
  BattleOutcome outcome;
};

// Ranking match of the weekend.

struct MessageReturnPVPStart {
  static constexpr int32_t typeId = 1005;
  RoleBase base;
  BattleSetup setup;
};
struct MessagePVPStart {
  static constexpr int32_t typeId = 1004;
  using Reply = MessageReturnPVPStart;
  int32_t opponent = 0;  // index in the list of opponents
};

struct MessageReturnPVPEnd {
  static constexpr int32_t typeId = 1007;
  PVPEventInfo info;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessagePVPEnd {
  static constexpr int32_t typeId = 1006;
  using Reply = MessageReturnPVPEnd;
  int32_t opponent = 0;
  BattleOutcome outcome;
};

// Arena.

struct MessageReturnCompeteStart {
  static constexpr int32_t typeId = 525;
  int32_t adjustment = 0;  // 1: equal, very high HP; otherwise the opponent has a fifth more
  RoleBase base;
  BattleSetup setup;
};
struct MessageCompeteStart {
  static constexpr int32_t typeId = 524;
  using Reply = MessageReturnCompeteStart;
  int32_t type = 0;      // kind of arena
  int32_t opponent = 0;  // index in the list of opponents
};

struct MessageReturnCompeteEnd {
  static constexpr int32_t typeId = 527;
  int32_t type = 0;
  DailyRankInfo info;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessageCompeteEnd {
  static constexpr int32_t typeId = 526;
  using Reply = MessageReturnCompeteEnd;
  int32_t type = 0;
  int32_t opponent = 0;
  BattleOutcome outcome;
};

// Cross-server arena.

struct MessageReturnEntireCompeteStart {
  static constexpr int32_t typeId = 1505;
  int32_t mode = 0;  // 8: equal, very high HP
  BattleSetup setup;
};
struct MessageEntireCompeteStart {
  static constexpr int32_t typeId = 1504;
  using Reply = MessageReturnEntireCompeteStart;
  int32_t opponent = 0;  // index in the list of opponents
};

struct MessageReturnEntireCompeteEnd {
  static constexpr int32_t typeId = 1507;
  GeneralRewardsReturn rewards;
  RoleBase base;
  EntireCompeteInfo info;
};
struct MessageEntireCompeteEnd {
  static constexpr int32_t typeId = 1506;
  using Reply = MessageReturnEntireCompeteEnd;
  int32_t opponent = 0;
  BattleOutcome outcome;
};

// Boss of the day.

struct MessageReturnBossStart {
  static constexpr int32_t typeId = 1105;
  RoleBase base;
  BattleSetup setup;
  int32_t bossIndex = 0;  // among the opponent's cards
  int32_t bossHp = 0;     // of the boss's card, which starts unharmed
};
struct MessageBossStart {
  static constexpr int32_t typeId = 1104;
  using Reply = MessageReturnBossStart;
  bool test = false;
};

struct MessageReturnBossEnd {
  static constexpr int32_t typeId = 1107;
  BossEventInfo info;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessageBossEnd {
  static constexpr int32_t typeId = 1106;
  using Reply = MessageReturnBossEnd;
  bool test = false;
  BattleOutcome outcome;
};

// Guild boss.

struct MessageReturnGuildBossStart {
  static constexpr int32_t typeId = 1205;
  RoleBase base;
  BattleSetup setup;
  BossInfo boss;
  int32_t bossIndex = 0;
};
struct MessageGuildBossStart {
  static constexpr int32_t typeId = 1204;
  using Reply = MessageReturnGuildBossStart;
  int32_t boss = 0;
  bool test = false;
};

struct MessageReturnGuildBossEnd {
  static constexpr int32_t typeId = 1207;
  GuildBossEventInfo info;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
struct MessageGuildBossEnd {
  static constexpr int32_t typeId = 1206;
  using Reply = MessageReturnGuildBossEnd;
  int32_t boss = 0;
  bool test = false;
  BattleOutcome outcome;
};

// Guild instance.

struct MessageReturnGuildInstanceStart {
  static constexpr int32_t typeId = 611;
  int32_t bossIndex = 0;
  int32_t bossHp = 0, bossCardHp = 0;
  RoleBase base;
  BattleSetup setup;
};
struct MessageGuildInstanceStart {
  static constexpr int32_t typeId = 610;
  using Reply = MessageReturnGuildInstanceStart;
  int16_t unused = 0;
  int32_t progress = 0;  // `GuildInstanceInfo::value2`
  int32_t stage = 0;
};

struct MessageReturnGuildInstanceEnd {
  static constexpr int32_t typeId = 613;
  GeneralRewardsReturn rewards;
  RoleBase base;
  GuildInstanceInfo info;
  int32_t damage = 0;  // dealt in this battle
};
struct MessageGuildInstanceEnd {
  static constexpr int32_t typeId = 612;
  using Reply = MessageReturnGuildInstanceEnd;
  int32_t progress = 0;
  int32_t stage = 0;
  BattleOutcome outcome;
};

// Tower.

struct MessageReturnTowerStart : ApBattleReply {
  static constexpr int32_t typeId = 563;
};
struct MessageTowerStart {
  static constexpr int32_t typeId = 562;
  using Reply = MessageReturnTowerStart;
};

struct MessageReturnTowerEnd : RewardReply {
  static constexpr int32_t typeId = 565;
};
struct MessageTowerEnd {
  static constexpr int32_t typeId = 564;
  using Reply = MessageReturnTowerEnd;
  int16_t deck = 0;
  int32_t level = 0;
  BattleOutcome outcome;
};

// Expedition.

struct MessageReturnExpeditionStart {
  static constexpr int32_t typeId = 1305;
  RoleBase base;
  int32_t level = 0;
  BattleSetup setup;
  BattleSpecialInfo special;
};
struct MessageExpeditionStart {
  static constexpr int32_t typeId = 1304;
  using Reply = MessageReturnExpeditionStart;
  int16_t battlefield = 0;  // that holds the level, -1 none
  int32_t level = 0;
};

struct MessageReturnExpeditionEnd {
  static constexpr int32_t typeId = 1307;
  RoleBase base;
  ExpeditionInfo info;
  GeneralRewardsReturn rewards;
};
struct MessageExpeditionEnd {
  static constexpr int32_t typeId = 1306;
  using Reply = MessageReturnExpeditionEnd;
  int16_t battlefield = 0;
  int32_t level = 0;
  BattleOutcome outcome;
};

// VIP stages.

struct MessageReturnVipLevelStart {
  static constexpr int32_t typeId = 803;
  RoleBase base;
  BattleSetup setup;
  BattleSpecialInfo special;
};
struct MessageVipLevelStart {
  static constexpr int32_t typeId = 802;
  using Reply = MessageReturnVipLevelStart;
  int16_t unused = 0;
  int32_t stage = 0;
};

struct MessageReturnVipLevelEnd {
  static constexpr int32_t typeId = 805;
  RoleBase base;
  GeneralRewardsReturn rewards;
  std::map<int32_t, PlayerVipLevelProcess> progress;  // all of it
};
struct MessageVipLevelEnd {
  static constexpr int32_t typeId = 804;
  using Reply = MessageReturnVipLevelEnd;
  int32_t stage = 0;
  BattleOutcome outcome;
};

// Smash.

struct MessageReturnSmashStart : ApBattleReply {
  static constexpr int32_t typeId = 1403;
};
struct MessageSmashStart {
  static constexpr int32_t typeId = 1402;
  using Reply = MessageReturnSmashStart;
};

struct MessageReturnSmashEnd {
  static constexpr int32_t typeId = 1405;
  GeneralRewardsReturn rewards;
  RoleBase base;
  SmashInfo info;
};
struct MessageSmashEnd {
  static constexpr int32_t typeId = 1404;
  using Reply = MessageReturnSmashEnd;
  int16_t deck = 0;
  int32_t level = 0;
  BattleOutcome outcome;
};

// Rog.

struct MessageReturnRogStart : ApBattleReply {
  static constexpr int32_t typeId = 1603;
};
struct MessageRogStart {
  static constexpr int32_t typeId = 1602;
  using Reply = MessageReturnRogStart;
};

struct MessageReturnRogEnd {
  static constexpr int32_t typeId = 1605;
  GeneralRewardsReturn rewards;
  RoleBase base;
  RogInfo info;
};
struct MessageRogEnd {
  static constexpr int32_t typeId = 1604;
  using Reply = MessageReturnRogEnd;
  int16_t unused = 0;
  int32_t level = 0;
  BattleOutcome outcome;
};

using BattleMessages =
    Types<MessageBattleStart, MessageBattleEnd, MessageBattleExplore, MessageCampaignStart,
          MessageCampaignEnd, MessagePVPStart, MessagePVPEnd, MessageCompeteStart,
          MessageCompeteEnd, MessageEntireCompeteStart, MessageEntireCompeteEnd, MessageBossStart,
          MessageBossEnd, MessageGuildBossStart, MessageGuildBossEnd, MessageGuildInstanceStart,
          MessageGuildInstanceEnd, MessageTowerStart, MessageTowerEnd, MessageExpeditionStart,
          MessageExpeditionEnd, MessageVipLevelStart, MessageVipLevelEnd, MessageSmashStart,
          MessageSmashEnd, MessageRogStart, MessageRogEnd>;

}  // namespace kelvara
