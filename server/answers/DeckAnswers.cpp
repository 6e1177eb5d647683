#include <utility>

#include "config/Tables.h"
#include "net/messages/DeckMessages.h"
#include "server/Answers.h"
#include "server/Decks.h"

namespace kelvara {

namespace {

int32_t updateDecks(GameWorld& world, const MessageUpdatePlayerDeck& request,
                    MessageReturnUpdatePlayerDeck&) {
  Role& role = world.role();
  if (std::cmp_greater_equal(request.decks.current, role.base.deckCount()))
    return "E_UPDATE_DECK_ERROR"_code;
  for (const Deck& deck : request.decks.decks)
    if (!isSound(deck, role.base.deckSlots)) return "E_UPDATE_DECK_ERROR"_code;
  role.decks.current = request.decks.current;
  role.decks.decks = request.decks.decks;
  advanceTutorial(world);
  return 0;
}

int32_t updateDefensiveDeck(GameWorld& world, const MessageUpdatePlayerDefDeck& request,
                            MessageReturnUpdatePlayerDefDeck&) {
  Role& role = world.role();
  if (!isSound(request.decks.defensiveDeck, role.base.deckSlots)) return "E_UPDATE_DECK_ERROR"_code;
  role.decks.defensiveDeck = request.decks.defensiveDeck;
  return 0;
}

int32_t buyDeck(GameWorld& world, const MessageBuyExtraDeck&, MessageReturnBuyExtraDeck& reply) {
  RoleBase& base = world.base();
  const int32_t price = common().getBuyExtraDeckCost(base.extraDeckCount);
  const int32_t vip = common().getBuyExtraDeckVip(base.extraDeckCount);
  if (price < 0 || base.vipLevel < vip) return "E_NOT_ENOUGH_VIP"_code;
  if (const int32_t result = pay(world, RewardType::Money, price)) return result;
  reply = {++base.extraDeckCount, base.money};
  return 0;
}

const Answers kAnswers{
    answer<updateDecks>,
    answer<updateDefensiveDeck>,
    answer<buyDeck>,
};

}  // namespace

}  // namespace kelvara
