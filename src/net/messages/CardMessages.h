#pragma once

#include <array>

#include "model/Items.h"
#include "net/messages/SharedReplies.h"

// Draw cards, let cards and strategies grow, sell and exchange them. Cards are named by unique id.
// The card that grows is the mother; the son is used up for it.

namespace kelvara {

struct MessageReturnBuyCard : RewardReply {
  static constexpr int32_t typeId = 201;
};
struct MessageBuyCard {
  static constexpr int32_t typeId = 200;
  using Reply = MessageReturnBuyCard;
  int32_t offer = 0;  // `ShopInfo::id`
};

struct MessageReturnCardCompose {
  static constexpr int32_t typeId = 211;
  int64_t mother = 0, son = 0;
  Card card;
  int32_t serverWord1 = 0, serverWord2 = 0;
  int32_t gold = 0;  // the new total
};
/// Adds the stars of a copy to a card.
struct MessageCardCompose {
  static constexpr int32_t typeId = 210;
  using Reply = MessageReturnCardCompose;
  int64_t mother = 0;
  int64_t son = 0;  // consumed
};

struct MessageReturnCardGrowup {
  static constexpr int32_t typeId = 213;
  int64_t mother = 0;
  std::array<int64_t, 9> materials{};
  Card card;
  std::array<int32_t, 4> serverWords{};
  int32_t gold = 0;
};
/// Raises a card's level with other cards.
struct MessageCardGrowup {
  static constexpr int32_t typeId = 212;
  using Reply = MessageReturnCardGrowup;
  int64_t mother = 0;
  std::array<int64_t, 9> materials{};  // consumed; 0 after the last one
};

struct MessageReturnCardSell {
  static constexpr int32_t typeId = 215;
  std::vector<int64_t> cards;
  int32_t gold = 0, token = 0;
};
struct MessageCardSell {
  static constexpr int32_t typeId = 214;
  using Reply = MessageReturnCardSell;
  std::vector<int64_t> cards;
};

struct MessageReturnCardLock {
  static constexpr int32_t typeId = 217;
  Card card;
};
struct MessageCardLock {
  static constexpr int32_t typeId = 216;
  using Reply = MessageReturnCardLock;
  int64_t card = 0;
  int32_t locked = 0;
};

struct MessageReturnInscriptionSell {
  static constexpr int32_t typeId = 219;
  int32_t crystal = 0;  // gained, not the new total
  std::vector<int32_t> inscriptions;
  GeneralRewardsReturn rewards;
};
struct MessageInscriptionSell {
  static constexpr int32_t typeId = 218;
  using Reply = MessageReturnInscriptionSell;
  std::vector<int32_t> inscriptions;  // each id as often as it is sold
};

struct MessageReturnStrategyGrowup {
  static constexpr int32_t typeId = 221;
  int64_t uid = 0;
  int32_t serverWord1 = 0, serverWord2 = 0;
  Strategy strategy;
  int32_t gold = 0, money = 0, crystal = 0;
};
struct MessageStrategyGrowup {
  static constexpr int32_t typeId = 220;
  using Reply = MessageReturnStrategyGrowup;
  int64_t strategy = 0;
};

struct MessageReturnCardPieceExchange {
  static constexpr int32_t typeId = 237;
  Card card;
};
struct MessageCardPieceExchange {
  static constexpr int32_t typeId = 236;
  using Reply = MessageReturnCardPieceExchange;
  int32_t cardId = 0;  // of the configuration
};

struct MessageReturnCardEvolve {
  static constexpr int32_t typeId = 239;
  Card card;
  CardEvolvePill pill;  // what is left of those used
  int32_t gold = 0;
};
struct MessageCardEvolve {
  static constexpr int32_t typeId = 238;
  using Reply = MessageReturnCardEvolve;
  int64_t card = 0;
};

struct MessageReturnCardReset {
  static constexpr int32_t typeId = 249;
  int64_t uid = 0;
  int32_t kind = 0;
  RoleBase base;
  GeneralRewardsReturn rewards;
  Card card;
};
/// Undoes one kind of a card's growth and gives back what was used up for it.
struct MessageCardReset {
  static constexpr int32_t typeId = 248;
  using Reply = MessageReturnCardReset;
  enum Kind : int32_t { Growth, Bless, Enchant };
  int64_t card = 0;
  int32_t kind = Growth;
};

using CardMessages = Types<MessageBuyCard, MessageCardCompose, MessageCardGrowup, MessageCardSell,
                           MessageCardLock, MessageInscriptionSell, MessageStrategyGrowup,
                           MessageCardPieceExchange, MessageCardEvolve, MessageCardReset>;

}  // namespace kelvara
