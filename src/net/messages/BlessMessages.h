#pragma once

#include "net/messages/SharedReplies.h"

// Put inscriptions, runes and skins on cards. Cards are named by unique id.

namespace kelvara {

/// The reply when the player takes a rolled inscription: the card, and the indexes of the decks
/// that it had to leave because it became too expensive for them.
struct BlessedCardReply {
  Card card;
  std::vector<int32_t> leftDecks;
};
struct BlessReply {
  bool rolled = false;  // if true, the player has yet to confirm the inscription of `card`
  Card card;
  int64_t serverWord1 = 0;
  int32_t inscription = 0;  // the one used up
  int32_t gold = 0;         // the new total
  std::vector<int32_t> leftDecks;
};

struct MessageReturnCardBless : BlessReply {
  static constexpr int32_t typeId = 233;
  int32_t blessCount = 0;  // today
  static bool fields(auto& self, auto& io) {
    return io(self.rolled, self.card, self.serverWord1, self.inscription, self.gold, self.leftDecks,
              self.blessCount);
  }
};
struct MessageCardBless {
  static constexpr int32_t typeId = 232;
  using Reply = MessageReturnCardBless;
  int64_t card = 0;
  int32_t inscription = 0;
};

struct MessageReturnConfirmRandomBless : BlessedCardReply {
  static constexpr int32_t typeId = 235;
};
struct MessageConfirmRandomBless {
  static constexpr int32_t typeId = 234;
  using Reply = MessageReturnConfirmRandomBless;
  static constexpr bool outlivesDay = true;
  int64_t card = 0;
  int32_t inscription = 0;
};

struct MessageReturnBlessTen {
  static constexpr int32_t typeId = 241;
  RoleBase base;
  Card card;
  std::vector<int32_t> inscriptions;  // to choose from
};
struct MessageBlessTen {
  static constexpr int32_t typeId = 240;
  using Reply = MessageReturnBlessTen;
  int64_t card = 0;
};

struct MessageReturnConfirmBlessTen : BlessedCardReply {
  static constexpr int32_t typeId = 243;
};
struct MessageConfirmBlessTen {
  static constexpr int32_t typeId = 242;
  using Reply = MessageReturnConfirmBlessTen;
  static constexpr bool outlivesDay = true;
  int64_t card = 0;
  int32_t inscription = 0;
};

/// Only the card and the decks of this reply are used.
struct MessageReturnInsBless : BlessReply {
  static constexpr int32_t typeId = 245;
};
/// Puts on an inscription of the player's choice.
struct MessageInsBless {
  static constexpr int32_t typeId = 244;
  using Reply = MessageReturnInsBless;
  int64_t card = 0;
  int32_t inscription = 0;
};

struct MessageReturnCardEnchant {
  static constexpr int32_t typeId = 251;
  Card card;
  int64_t serverWord1 = 0;
  int32_t rune = 0;  // the one used up
  int32_t gold = 0;
  std::vector<int32_t> leftDecks;
};
struct MessageCardEnchant {
  static constexpr int32_t typeId = 250;
  using Reply = MessageReturnCardEnchant;
  int64_t card = 0;
  int32_t rune = 0;
};

struct MessageReturnCardChangeSkin {
  static constexpr int32_t typeId = 253;
  Card card;
  int64_t serverWord1 = 0;
  int32_t serverWord2 = 0;
  RoleBase base;
  GeneralRewardsReturn rewards;  // the skin that was taken off
};
struct MessageCardChangeSkin {
  static constexpr int32_t typeId = 252;
  using Reply = MessageReturnCardChangeSkin;
  static constexpr bool outlivesDay = true;  // a new login could lose unsaved changes to a deck
  int64_t card = 0;
  int32_t skin = 0;  // 0 takes it off
};

using BlessMessages =
    Types<MessageCardBless, MessageConfirmRandomBless, MessageBlessTen, MessageConfirmBlessTen,
          MessageInsBless, MessageCardEnchant, MessageCardChangeSkin>;

}  // namespace kelvara
