#pragma once

#include "model/ModeInfo.h"
#include "net/messages/SharedReplies.h"

// The tower and the expedition. Their battles are in `BattleMessages.h`.

namespace kelvara {

struct TowerSweepReply {
  std::vector<GeneralRewardsReturn> rewards;  // one for each floor
  RoleBase base;
};

struct MessageReturnTowerTen : TowerSweepReply {
  static constexpr int32_t typeId = 567;
};
/// Clears as many floors without battles as the server allows.
struct MessageTowerTen {
  static constexpr int32_t typeId = 566;
  using Reply = MessageReturnTowerTen;
};

struct MessageReturnTowerReset : RoleBaseReply {
  static constexpr int32_t typeId = 569;
};
struct MessageTowerReset {
  static constexpr int32_t typeId = 568;
  using Reply = MessageReturnTowerReset;
};

struct MessageReturnTowerOne : TowerSweepReply {
  static constexpr int32_t typeId = 573;
};
/// Clears the next floor without a battle.
struct MessageTowerOne {
  static constexpr int32_t typeId = 572;
  using Reply = MessageReturnTowerOne;
};

struct ExpeditionRanking {
  std::vector<BattlePlayerInfo> players;
  std::vector<int32_t> stars;  // of each, in the same order
};

struct MessageReturnExpeditionTop10 : ExpeditionRanking {
  static constexpr int32_t typeId = 1301;
};
struct MessageExpeditionTop10 {
  static constexpr int32_t typeId = 1300;
  using Reply = MessageReturnExpeditionTop10;
};

struct MessageReturnGetExpeditionPlayers {
  static constexpr int32_t typeId = 1303;
  ExpeditionInfo info;
};
struct MessageGetExpeditionPlayers {
  static constexpr int32_t typeId = 1302;
  using Reply = MessageReturnGetExpeditionPlayers;
};

struct MessageReturnExpeditionLastTop10 : ExpeditionRanking {
  static constexpr int32_t typeId = 1309;
  int32_t serverWord1 = 0, serverWord2 = 0;
  static bool fields(auto& self, auto& io) {
    return io(self.players, self.stars, self.serverWord1, self.serverWord2);
  }
};
struct MessageExpeditionLastTop10 {
  static constexpr int32_t typeId = 1308;
  using Reply = MessageReturnExpeditionLastTop10;
};

struct MessageReturnUpdateExpeditionDeck {
  static constexpr int32_t typeId = 1311;
};
struct MessageUpdateExpeditionDeck {
  static constexpr int32_t typeId = 1310;
  using Reply = MessageReturnUpdateExpeditionDeck;
  static constexpr bool outlivesDay = true;
  std::array<Deck, 3> decks;  // by battlefield
};

struct MessageReturnExpeditionRecover {
  static constexpr int32_t typeId = 1313;
  RoleBase base;
  ExpeditionInfo info;
};
/// Heals wounded cards.
struct MessageExpeditionRecover {
  static constexpr int32_t typeId = 1312;
  using Reply = MessageReturnExpeditionRecover;
  static constexpr bool outlivesDay = true;  // a new login could lose unsaved changes to a deck
  std::vector<int64_t> cards;
};

using TowerMessages =
    Types<MessageTowerTen, MessageTowerReset, MessageTowerOne, MessageExpeditionTop10,
          MessageGetExpeditionPlayers, MessageExpeditionLastTop10, MessageUpdateExpeditionDeck,
          MessageExpeditionRecover>;

}  // namespace kelvara
