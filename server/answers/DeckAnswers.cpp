#include <utility>

#include "config/Tables.h"
#include "net/messages/DeckMessages.h"
#include "server/Answers.h"
#include "server/Decks.h"

namespace kelvara {

namespace {

void updateDecks(GameWorld& world, const MessageUpdatePlayerDeck& request) {
  Role& role = world.role();
  if (std::cmp_greater_equal(request.decks.current, role.base.deckCount()))
    refuse("E_UPDATE_DECK_ERROR"_code);
  for (const Deck& deck : request.decks.decks)
    if (!isSound(deck, role.base.deckSlots)) refuse("E_UPDATE_DECK_ERROR"_code);
  role.decks.current = request.decks.current;
  role.decks.decks = request.decks.decks;
  advanceTutorial(world);
}

void updateDefensiveDeck(GameWorld& world, const MessageUpdatePlayerDefDeck& request) {
  Role& role = world.role();
  if (!isSound(request.decks.defensiveDeck, role.base.deckSlots))
    refuse("E_UPDATE_DECK_ERROR"_code);
  role.decks.defensiveDeck = request.decks.defensiveDeck;
}

void buyDeck(GameWorld& world, const MessageBuyExtraDeck&, MessageReturnBuyExtraDeck& reply) {
  RoleBase& base = world.base();
  const int32_t price = common().getBuyExtraDeckCost(base.extraDeckCount);
  const int32_t vip = common().getBuyExtraDeckVip(base.extraDeckCount);
  if (price < 0 || base.vipLevel < vip) refuse("E_NOT_ENOUGH_VIP"_code);
  pay(world, RewardType::Money, price);
  reply = {++base.extraDeckCount, base.money};
}

const Answers kAnswers{
    answer<updateDecks>,
    answer<updateDefensiveDeck>,
    answer<buyDeck>,
};

}  // namespace

}  // namespace kelvara
