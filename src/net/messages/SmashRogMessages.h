#pragma once

#include "model/ModeInfo.h"
#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// Smash and rog. Their battles are in `BattleMessages.h`. Rog names its cards by configuration.

namespace kelvara {

struct SmashReply {
  SmashInfo info;
};

struct MessageReturnSmashGet : SmashReply {
  static constexpr int32_t typeId = 1401;
};
struct MessageSmashGet {
  static constexpr int32_t typeId = 1400;
  using Reply = MessageReturnSmashGet;
};

struct MessageReturnSmashReset : SmashReply {
  static constexpr int32_t typeId = 1407;
};
struct MessageSmashReset {
  static constexpr int32_t typeId = 1406;
  using Reply = MessageReturnSmashReset;
};

struct MessageReturnSmashRefresh {
  static constexpr int32_t typeId = 1409;
  RoleBase base;
  SmashInfo info;
};
struct MessageSmashRefresh {
  static constexpr int32_t typeId = 1408;
  using Reply = MessageReturnSmashRefresh;
};

struct MessageReturnSmashRank : RankingReply<GlobalRankRecord> {
  static constexpr int32_t typeId = 1411;
};
struct MessageSmashRank {
  static constexpr int32_t typeId = 1410;
  using Reply = MessageReturnSmashRank;
};

struct MessageReturnSmashExplore {
  static constexpr int32_t typeId = 1413;
  RoleBase base;
  SmashInfo info;
  GeneralRewardsReturn rewards;
};
/// Clears a floor below the furthest one without a battle.
struct MessageSmashExplore {
  static constexpr int32_t typeId = 1412;
  using Reply = MessageReturnSmashExplore;
};

struct RogReply {
  RogInfo info;
};
/// The reply to a restart and to the payment for the high floors.
struct RogRewardReply {
  RoleBase base;
  RogInfo info;
  GeneralRewardsReturn rewards;
};

struct MessageReturnRogGet : RogReply {
  static constexpr int32_t typeId = 1601;
};
struct MessageRogGet {
  static constexpr int32_t typeId = 1600;
  using Reply = MessageReturnRogGet;
};

struct MessageReturnRogReset : RogReply {
  static constexpr int32_t typeId = 1607;
};
struct MessageRogReset {
  static constexpr int32_t typeId = 1606;
  using Reply = MessageReturnRogReset;
};

struct MessageReturnRogRefresh {
  static constexpr int32_t typeId = 1609;
  RoleBase base;
  RogInfo info;
};
struct MessageRogRefresh {
  static constexpr int32_t typeId = 1608;
  using Reply = MessageReturnRogRefresh;
};

struct MessageReturnRogRestart : RogRewardReply {
  static constexpr int32_t typeId = 1611;
};
struct MessageRogRestart {
  static constexpr int32_t typeId = 1610;
  using Reply = MessageReturnRogRestart;
};

struct MessageReturnRogRank : RankingReply<GlobalRankRecord> {
  static constexpr int32_t typeId = 1613;
};
struct MessageRogRank {
  static constexpr int32_t typeId = 1612;
  using Reply = MessageReturnRogRank;
};

struct MessageReturnRogGetCard {
  static constexpr int32_t typeId = 1615;
  std::vector<int32_t> cards;  // offered
  int32_t count = 0;           // to pick
};
struct MessageRogGetCard {
  static constexpr int32_t typeId = 1614;
  using Reply = MessageReturnRogGetCard;
};

struct MessageReturnRogSelectCard {
  static constexpr int32_t typeId = 1617;
  std::vector<Card> picked;
  std::vector<Card> cards;  // all of the run
};
struct MessageRogSelectCard {
  static constexpr int32_t typeId = 1616;
  using Reply = MessageReturnRogSelectCard;
  std::vector<int32_t> cards;
};

struct MessageReturnRogGetInscription {
  static constexpr int32_t typeId = 1619;
  std::vector<int32_t> inscriptions;  // offered
};
struct MessageRogGetInscription {
  static constexpr int32_t typeId = 1618;
  using Reply = MessageReturnRogGetInscription;
};

struct MessageReturnRogBless {
  static constexpr int32_t typeId = 1621;
  std::vector<Card> cards;  // all of the run
};
/// Both fields are 0 when the player gives the inscription up.
struct MessageRogBless {
  static constexpr int32_t typeId = 1620;
  using Reply = MessageReturnRogBless;
  int32_t card = 0, inscription = 0;
};

struct MessageReturnRogUpdateDeck {
  static constexpr int32_t typeId = 1623;
};
struct MessageRogUpdateDeck {
  static constexpr int32_t typeId = 1622;
  using Reply = MessageReturnRogUpdateDeck;
  static constexpr bool outlivesDay = true;
  Deck deck;
  int32_t index = 0;  // of the deck that it replaces
};

struct MessageReturnRogEventPay : RogRewardReply {
  static constexpr int32_t typeId = 1625;
};
/// Pays the festival money that the high floors cost.
struct MessageRogEventPay {
  static constexpr int32_t typeId = 1624;
  using Reply = MessageReturnRogEventPay;
};

using SmashRogMessages =
    Types<MessageSmashGet, MessageSmashReset, MessageSmashRefresh, MessageSmashRank,
          MessageSmashExplore, MessageRogGet, MessageRogReset, MessageRogRefresh, MessageRogRestart,
          MessageRogRank, MessageRogGetCard, MessageRogSelectCard, MessageRogGetInscription,
          MessageRogBless, MessageRogUpdateDeck, MessageRogEventPay>;

}  // namespace kelvara
