#include <set>
#include <utility>

#include "config/CommonConfig.h"
#include "net/messages/DeckMessages.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

/// The refusal restarts the game, so it is only for what no editor makes. An editor does save a
/// deck above the cost cap, and one with a card or strategy that is gone.
bool isSound(const Role& role, const Deck& deck) {
  std::set<int64_t> uids;
  for (const int64_t uid : deck.cards)
    if (uid != 0 && !uids.insert(uid).second) return false;
  return std::ssize(uids) <= role.base.deckSlots;
}

int32_t updateDecks(GameWorld& world, const MessageUpdatePlayerDeck& request,
                    MessageReturnUpdatePlayerDeck&) {
  Role& role = world.player.role;
  if (std::cmp_greater_equal(request.decks.current, role.base.deckCount()))
    return "E_UPDATE_DECK_ERROR"_code;
  for (const Deck& deck : request.decks.decks)
    if (!isSound(role, deck)) return "E_UPDATE_DECK_ERROR"_code;
  role.decks.current = request.decks.current;
  role.decks.decks = request.decks.decks;
  advanceTutorial(world);
  return 0;
}

int32_t updateDefensiveDeck(GameWorld& world, const MessageUpdatePlayerDefDeck& request,
                            MessageReturnUpdatePlayerDefDeck&) {
  Role& role = world.player.role;
  if (!isSound(role, request.decks.defensiveDeck)) return "E_UPDATE_DECK_ERROR"_code;
  role.decks.defensiveDeck = request.decks.defensiveDeck;
  return 0;
}

int32_t buyDeck(GameWorld& world, const MessageBuyExtraDeck&, MessageReturnBuyExtraDeck& reply) {
  RoleBase& base = world.base();
  const int32_t price = CommonConfig::instance().getBuyExtraDeckCost(base.extraDeckCount);
  const int32_t vip = CommonConfig::instance().getBuyExtraDeckVip(base.extraDeckCount);
  if (price < 0 || base.vipLevel < vip) return "E_NOT_ENOUGH_VIP"_code;
  if (base.money < price) return "E_NOT_ENOUGH_MONEY"_code;
  reply = {++base.extraDeckCount, base.money -= price};
  return 0;
}

const Answers kAnswers{
    answer<updateDecks>,
    answer<updateDefensiveDeck>,
    answer<buyDeck>,
};

}  // namespace

}  // namespace kelvara
