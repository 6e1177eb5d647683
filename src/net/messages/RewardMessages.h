#pragma once

#include "model/ActivityRecords.h"
#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// Claim rewards from the reward table, from activities and from timed events.

namespace kelvara {

struct MessageReturnReceiveReward {
  static constexpr int32_t typeId = 321;
  GeneralRewardsReturn rewards;
  RoleBase base;
  Progress progress;
};
struct MessageReceiveReward {
  static constexpr int32_t typeId = 320;
  using Reply = MessageReturnReceiveReward;
  int32_t reward = -1;
  int32_t index = -1;  // of the step within the reward
};

struct MessageReturnActivityGet {
  static constexpr int32_t typeId = 341;
  GeneralRewardsReturn rewards;
  RoleBase base;
  PlayerActivityInfo activity;
};
struct MessageActivityGet {
  static constexpr int32_t typeId = 340;
  using Reply = MessageReturnActivityGet;
  int32_t activity = 0;
};

struct MessageReturnGetEventRewardInfo {
  static constexpr int32_t typeId = 353;
  std::map<int32_t, EventReward> events;  // by type
  std::vector<EventRewardProgress> progress;
};
struct MessageGetEventRewardInfo {
  static constexpr int32_t typeId = 352;
  using Reply = MessageReturnGetEventRewardInfo;
};

struct MessageReturnGetEventRewardInfo2 {
  static constexpr int32_t typeId = 357;
  EventReward event;
  EventRewardProgress progress;
  EventExchangeInfo exchanges;
};
struct MessageGetEventRewardInfo2 {
  static constexpr int32_t typeId = 356;
  using Reply = MessageReturnGetEventRewardInfo2;
  int32_t type = 0;  // of the event
};

struct MessageReturnReceiveEventReward {
  static constexpr int32_t typeId = 355;
  GeneralRewardsReturn rewards;
  RoleBase base;
  EventRewardProgress progress;
};
struct MessageReceiveEventReward {
  static constexpr int32_t typeId = 354;
  using Reply = MessageReturnReceiveEventReward;
  int32_t type = 0;    // of the event
  int32_t step = 0;    // `EventRewardInfo::param1`
  int32_t choice = 0;  // index in the chest that the step gives
};

struct MessageReturnFestivalEventExchange {
  static constexpr int32_t typeId = 359;
  GeneralRewardsReturn rewards;
  RoleBase base;
  EventExchangeInfo exchanges;
  HeldItems items;
};
struct MessageFestivalEventExchange {
  static constexpr int32_t typeId = 358;
  using Reply = MessageReturnFestivalEventExchange;
  int32_t type = 0;            // of the event
  int32_t offer = 0;           // index
  int32_t choice = 0;          // index in the chest that the offer gives
  std::vector<int64_t> cards;  // one per cost, -1 if it isn't a card; then -1 for each of the goods
};

using RewardMessages =
    Types<MessageReceiveReward, MessageActivityGet, MessageGetEventRewardInfo,
          MessageGetEventRewardInfo2, MessageReceiveEventReward, MessageFestivalEventExchange>;

}  // namespace kelvara
