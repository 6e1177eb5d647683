#pragma once

#include "model/Progress.h"
#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// Progress on the story map, in the campaigns and on the VIP stages.

namespace kelvara {

struct MessageReturnCampaignReset {
  static constexpr int32_t typeId = 109;
  CampaignProcess progress;
};
struct MessageCampaignReset {
  static constexpr int32_t typeId = 108;
  using Reply = MessageReturnCampaignReset;
  int32_t campaign = 0;
};

struct MessageReturnLevelProcessUpdate {
  static constexpr int32_t typeId = 113;
  bool changed = false;  // if false, the player's progress stays, whatever follows here
  std::map<int32_t, LevelProcess> levels;
  std::map<int32_t, DailyEventProcess> dailyEvents;
};
struct MessageLevelProcessUpdate {
  static constexpr int32_t typeId = 112;
  using Reply = MessageReturnLevelProcessUpdate;
};

struct MessageReturnLevelProcessReset {
  static constexpr int32_t typeId = 115;
  LevelProcess progress;
  RoleBase base;
};
struct MessageLevelProcessReset {
  static constexpr int32_t typeId = 114;
  using Reply = MessageReturnLevelProcessReset;
  int32_t level = 0;
};

struct MessageReturnOneKeyDailyEvent {
  static constexpr int32_t typeId = 119;
  DailyEventProcess progress;
  GeneralRewardsReturn rewards;
  RoleBase base;
};
/// Clears a weekday event without battles.
struct MessageOneKeyDailyEvent {
  static constexpr int32_t typeId = 118;
  using Reply = MessageReturnOneKeyDailyEvent;
  int32_t campaign = 0;
};

struct MessageReturnLevelRank {
  static constexpr int32_t typeId = 123;
  int32_t kind = 0;
  PlayerLevelRank ranking;
};
struct MessageLevelRank {
  static constexpr int32_t typeId = 122;
  using Reply = MessageReturnLevelRank;
  int32_t kind = 0;  // of ranking
};

struct MessageReturnGetVipLevelInfo {
  static constexpr int32_t typeId = 801;
  std::map<int32_t, PlayerVipLevelProcess> progress;
};
struct MessageGetVipLevelInfo {
  static constexpr int32_t typeId = 800;
  using Reply = MessageReturnGetVipLevelInfo;
};

using CampaignMessages =
    Types<MessageCampaignReset, MessageLevelProcessUpdate, MessageLevelProcessReset,
          MessageOneKeyDailyEvent, MessageLevelRank, MessageGetVipLevelInfo>;

}  // namespace kelvara
