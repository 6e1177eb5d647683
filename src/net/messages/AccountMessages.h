#pragma once

#include "base/DateTime.h"
#include "model/ActivityRecords.h"
#include "model/Role.h"
#include "model/ShopRecords.h"
#include "net/messages/SharedReplies.h"

// Log in, register, create the player, and the small actions that change the player's own record.

namespace kelvara {

/// The server's settings that every later screen relies on.
struct ServerSettings {
  ShopStruct shop;
  SlotShopInfo slotShop;
  ExchangeShopInfo exchangeShop;
  std::vector<ActivityInfo> activities;
};

struct MessageReturnLogin {
  static constexpr int32_t typeId = 3;
  int32_t accountId = 0;
  int32_t loginValue = 0;
  uint8_t showLoginReward = 0;
  uint8_t bindAccount = 0;  // a guest is to register instead of entering the game
  uint8_t restrictedMode = 0;
  uint8_t globalRanking = 0;
  std::string accountText;  // handed to the host with every order
  DateTime serverTime;
  Role role;
  ServerSettings settings;
};
struct MessageLogin {
  static constexpr int32_t typeId = 2;
  using Reply = MessageReturnLogin;
  int32_t loginType = 0;
  std::string account, password;
  std::string token;  // of the platform's login kit
  std::string uid;    // a guest's device, or the platform's user
  std::string deviceId;
};

struct MessageReturnCreateAccount {
  static constexpr int32_t typeId = 5;
  int32_t accountId = 0;
  int32_t loginValue = 0;
  uint8_t showLoginReward = 0;
  uint8_t restrictedMode = 0;
  DateTime serverTime;
  Role role;
  ServerSettings settings;
};
struct MessageCreateAccount {
  static constexpr int32_t typeId = 4;
  using Reply = MessageReturnCreateAccount;
  std::string account, password;
  std::string guestUid;  // the guest account to bind, if any
  std::string deviceId;
  int32_t loginType = 0;
};

struct MessageReturnCreatePlayer {
  static constexpr int32_t typeId = 7;
  int32_t loginValue = 0;
  uint8_t showLoginReward = 0;
  Role role;
};
struct MessageCreatePlayer {
  static constexpr int32_t typeId = 6;
  using Reply = MessageReturnCreatePlayer;
  int32_t accountId = 0;
  std::string name;
  std::string unused;
};

/// Nobody sends this pair.
struct CreateRobotResponse {
  static constexpr int32_t typeId = 9;
  int32_t value = 0;
  Role role;
};
struct CreateRobotRequest {
  static constexpr int32_t typeId = 8;
  using Reply = CreateRobotResponse;
  int32_t value = 0;
  std::string text;
};

struct MessageReturnPlayerRename {
  static constexpr int32_t typeId = 351;
  std::string name;
  int32_t money = 0;
};
struct MessagePlayerRename {
  static constexpr int32_t typeId = 350;
  using Reply = MessageReturnPlayerRename;
  std::string name;
};

struct MessageReturnPlayerHideVip {
  static constexpr int32_t typeId = 361;
  int32_t hideVip = 0;
};
struct MessagePlayerHideVip {
  static constexpr int32_t typeId = 360;
  using Reply = MessageReturnPlayerHideVip;
  int32_t hideVip = 0;
};

struct MessageReturnChangeHeadIcon : RoleBaseReply {
  static constexpr int32_t typeId = 345;
};
struct MessageChangeHeadIcon {
  static constexpr int32_t typeId = 344;
  using Reply = MessageReturnChangeHeadIcon;
  int32_t icon = 0;
};

struct MessageReturnCommitInviteKey : RoleBaseReply {
  static constexpr int32_t typeId = 347;
};
struct MessageCommitInviteKey {
  static constexpr int32_t typeId = 346;
  using Reply = MessageReturnCommitInviteKey;
  std::string key;
};

struct MessageReturnRecoverAP : RoleBaseReply {
  static constexpr int32_t typeId = 331;
};
struct MessageRecoverAP {
  static constexpr int32_t typeId = 330;
  using Reply = MessageReturnRecoverAP;
};

struct MessageReturnRecoverPP : RoleBaseReply {
  static constexpr int32_t typeId = 335;
};
struct MessageRecoverPP {
  static constexpr int32_t typeId = 334;
  using Reply = MessageReturnRecoverPP;
};

struct MessageReturnRecoverAPByItem : RoleBaseReply {
  static constexpr int32_t typeId = 337;
};
struct MessageRecoverAPByItem {
  static constexpr int32_t typeId = 336;
  using Reply = MessageReturnRecoverAPByItem;
  int32_t pills = 0;
};

struct MessageReturnRecoverPPByItem : RoleBaseReply {
  static constexpr int32_t typeId = 339;
};
struct MessageRecoverPPByItem {
  static constexpr int32_t typeId = 338;
  using Reply = MessageReturnRecoverPPByItem;
  int32_t pills = 0;
};

struct MessageReturnBuyBag : RoleBaseReply {
  static constexpr int32_t typeId = 343;
};
struct MessageBuyBag {
  static constexpr int32_t typeId = 342;
  using Reply = MessageReturnBuyBag;
};

using AccountMessages =
    Types<MessageLogin, MessageCreateAccount, MessageCreatePlayer, CreateRobotRequest,
          MessagePlayerRename, MessagePlayerHideVip, MessageChangeHeadIcon, MessageCommitInviteKey,
          MessageRecoverAP, MessageRecoverPP, MessageRecoverAPByItem, MessageRecoverPPByItem,
          MessageBuyBag>;

}  // namespace kelvara
