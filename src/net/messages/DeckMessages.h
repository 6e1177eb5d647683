#pragma once

#include "model/Deck.h"
#include "net/Message.h"

// Save decks and buy more of them.

namespace kelvara {

struct MessageReturnUpdatePlayerDeck {
  static constexpr int32_t typeId = 203;
};
struct MessageUpdatePlayerDeck {
  static constexpr int32_t typeId = 202;
  using Reply = MessageReturnUpdatePlayerDeck;
  static constexpr bool outlivesDay = true;
  DeckInfo decks;
};

struct MessageReturnBuyExtraDeck {
  static constexpr int32_t typeId = 207;
  int32_t extraDeckCount = 0;  // the new totals
  int32_t money = 0;
};
struct MessageBuyExtraDeck {
  static constexpr int32_t typeId = 206;
  using Reply = MessageReturnBuyExtraDeck;
  static constexpr bool outlivesDay = true;  // a new login could lose unsaved changes to a deck
};

struct MessageReturnUpdatePlayerDefDeck {
  static constexpr int32_t typeId = 209;
};
struct MessageUpdatePlayerDefDeck {
  static constexpr int32_t typeId = 208;
  using Reply = MessageReturnUpdatePlayerDefDeck;
  static constexpr bool outlivesDay = true;
  DeckInfo decks;  // only the defensive deck is filled
};

using DeckMessages =
    Types<MessageUpdatePlayerDeck, MessageBuyExtraDeck, MessageUpdatePlayerDefDeck>;

}  // namespace kelvara
