#pragma once

#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// Rewards for invited players, and gift codes.

namespace kelvara {

struct MessageReturnInviteInfo {
  static constexpr int32_t typeId = 701;
  PlayerInviteInfo invite;
};
struct MessageInviteInfo {
  static constexpr int32_t typeId = 700;
  using Reply = MessageReturnInviteInfo;
};

struct MessageReturnReceiveInviteBonus {
  static constexpr int32_t typeId = 703;
  int32_t money = 0;  // received, not the new total
};
struct MessageReceiveInviteBonus {
  static constexpr int32_t typeId = 702;
  using Reply = MessageReturnReceiveInviteBonus;
};

struct MessageReturnReceiveInviteLevelReward {
  static constexpr int32_t typeId = 705;
  int32_t level = 0;
  RoleBase base;
  GeneralRewardsReturn rewards;
};
struct MessageReceiveInviteLevelReward {
  static constexpr int32_t typeId = 704;
  using Reply = MessageReturnReceiveInviteLevelReward;
  int32_t level = 0;  // one of `PlayerInviteInfo::kLevels`
};

struct MessageReturnGiftCode {
  static constexpr int32_t typeId = 706;
  RoleBase base;
  GeneralRewardsReturn rewards;
};
/// Unlike other requests it has an odd type id, and the server may also answer with
/// `MessageReturnReceiveInviteLevelReward`.
struct MessageGiftCode {
  static constexpr int32_t typeId = 705;
  using Reply = MessageReturnGiftCode;
  std::string code;
};

using InviteMessages = Types<MessageInviteInfo, MessageReceiveInviteBonus,
                             MessageReceiveInviteLevelReward, MessageGiftCode>;

}  // namespace kelvara
