#pragma once

#include <array>

#include "model/Items.h"
#include "net/messages/SharedReplies.h"

// Draw cards, let cards and strategies grow, sell and exchange them. Cards are named by unique id.

namespace kelvara {

struct MessageReturnBuyCard : RewardReply {
  static constexpr int32_t typeId = 201;
};
struct MessageBuyCard {
  static constexpr int32_t typeId = 200;
  using Reply = MessageReturnBuyCard;
  int32_t offer = 0;  // `ShopInfo::id`
  static bool fields(auto& self, auto& io) { return io(self.offer); }
};

struct MessageReturnCardCompose {
  static constexpr int32_t typeId = 211;
  int64_t mother = 0, son = 0;
  Card card;
  int32_t serverWord1 = 0, serverWord2 = 0;
  int32_t gold = 0;  // the new total
  static bool fields(auto& self, auto& io) {
    return io(self.mother, self.son, self.card, self.serverWord1, self.serverWord2, self.gold);
  }
};
/// Gives a card one more star for a copy of it.
struct MessageCardCompose {
  static constexpr int32_t typeId = 210;
  using Reply = MessageReturnCardCompose;
  int64_t mother = 0;
  int64_t son = 0;  // consumed
  static bool fields(auto& self, auto& io) { return io(self.mother, self.son); }
};

struct MessageReturnCardGrowup {
  static constexpr int32_t typeId = 213;
  int64_t mother = 0;
  std::array<int64_t, 9> materials{};
  Card card;
  std::array<int32_t, 4> serverWords{};
  int32_t gold = 0;
  static bool fields(auto& self, auto& io) {
    return io(self.mother, self.materials, self.card, self.serverWords, self.gold);
  }
};
/// Raises a card's level with other cards.
struct MessageCardGrowup {
  static constexpr int32_t typeId = 212;
  using Reply = MessageReturnCardGrowup;
  int64_t mother = 0;
  std::array<int64_t, 9> materials{};  // consumed; 0 behind the last one
  static bool fields(auto& self, auto& io) { return io(self.mother, self.materials); }
};

struct MessageReturnCardSell {
  static constexpr int32_t typeId = 215;
  std::vector<int64_t> cards;
  int32_t gold = 0, token = 0;
  static bool fields(auto& self, auto& io) { return io(self.cards, self.gold, self.token); }
};
struct MessageCardSell {
  static constexpr int32_t typeId = 214;
  using Reply = MessageReturnCardSell;
  std::vector<int64_t> cards;
  static bool fields(auto& self, auto& io) { return io(self.cards); }
};

struct MessageReturnCardLock {
  static constexpr int32_t typeId = 217;
  Card card;
  static bool fields(auto& self, auto& io) { return io(self.card); }
};
struct MessageCardLock {
  static constexpr int32_t typeId = 216;
  using Reply = MessageReturnCardLock;
  int64_t card = 0;
  int32_t locked = 0;
  static bool fields(auto& self, auto& io) { return io(self.card, self.locked); }
};

struct MessageReturnInscriptionSell {
  static constexpr int32_t typeId = 219;
  int32_t crystal = 0;  // gained, not the new total
  std::vector<int32_t> inscriptions;
  GeneralRewardsReturn rewards;
  static bool fields(auto& self, auto& io) {
    return io(self.crystal, self.inscriptions, self.rewards);
  }
};
struct MessageInscriptionSell {
  static constexpr int32_t typeId = 218;
  using Reply = MessageReturnInscriptionSell;
  std::vector<int32_t> inscriptions;  // an id as often as it is sold
  static bool fields(auto& self, auto& io) { return io(self.inscriptions); }
};

struct MessageReturnStrategyGrowup {
  static constexpr int32_t typeId = 221;
  int64_t uid = 0;
  int32_t serverWord1 = 0, serverWord2 = 0;
  Strategy strategy;
  int32_t gold = 0, money = 0, crystal = 0;
  static bool fields(auto& self, auto& io) {
    return io(self.uid, self.serverWord1, self.serverWord2, self.strategy, self.gold, self.money,
              self.crystal);
  }
};
struct MessageStrategyGrowup {
  static constexpr int32_t typeId = 220;
  using Reply = MessageReturnStrategyGrowup;
  int64_t strategy = 0;
  static bool fields(auto& self, auto& io) { return io(self.strategy); }
};

struct MessageReturnCardPieceExchange {
  static constexpr int32_t typeId = 237;
  Card card;
  static bool fields(auto& self, auto& io) { return io(self.card); }
};
struct MessageCardPieceExchange {
  static constexpr int32_t typeId = 236;
  using Reply = MessageReturnCardPieceExchange;
  int32_t cardId = 0;  // of the configuration
  static bool fields(auto& self, auto& io) { return io(self.cardId); }
};

struct MessageReturnCardEvolve {
  static constexpr int32_t typeId = 239;
  Card card;
  CardEvolvePill pill;  // what is left of those used
  int32_t gold = 0;
  static bool fields(auto& self, auto& io) { return io(self.card, self.pill, self.gold); }
};
struct MessageCardEvolve {
  static constexpr int32_t typeId = 238;
  using Reply = MessageReturnCardEvolve;
  int64_t card = 0;
  static bool fields(auto& self, auto& io) { return io(self.card); }
};

struct MessageReturnCardReset {
  static constexpr int32_t typeId = 249;
  int64_t uid = 0;
  int32_t kind = 0;
  RoleBase base;
  GeneralRewardsReturn rewards;
  Card card;
  static bool fields(auto& self, auto& io) {
    return io(self.uid, self.kind, self.base, self.rewards, self.card);
  }
};
/// Takes one kind of growth from a card and gives back what it cost.
struct MessageCardReset {
  static constexpr int32_t typeId = 248;
  using Reply = MessageReturnCardReset;
  enum Kind : int32_t { Growth, Bless, Enchant };
  int64_t card = 0;
  int32_t kind = Growth;
  static bool fields(auto& self, auto& io) { return io(self.card, self.kind); }
};

using CardMessages = Types<MessageBuyCard, MessageCardCompose, MessageCardGrowup, MessageCardSell,
                           MessageCardLock, MessageInscriptionSell, MessageStrategyGrowup,
                           MessageCardPieceExchange, MessageCardEvolve, MessageCardReset>;

}  // namespace kelvara
