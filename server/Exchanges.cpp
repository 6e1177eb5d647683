#include "server/Exchanges.h"

#include <set>

#include "base/Lookup.h"
#include "server/Ledger.h"

namespace kelvara {

namespace {

/// Each card in the cost must be paid with a different card, of the right kind and not in use.
bool areFitting(const Role& role, const GeneralRewards& cost, const std::vector<int64_t>& cards) {
  std::set<int64_t> taken;
  for (const GeneralRewardInfo& item : cost.items) {
    if (item.type != RewardType::Card) continue;
    const Card* card = findIn(role.cards, valueOr(findAt(cards, std::ssize(taken))));
    if (!card || card->id != item.card.id || card->stars != item.card.star || card->locked ||
        role.decks.isCardInDecks(card->uid) || !taken.insert(card->uid).second)
      return false;
  }
  return true;
}

}  // namespace

GeneralRewardsReturn exchange(GameWorld& world, EventExchangeOffer& offer, int32_t choice,
                              const std::vector<int64_t>& cards) {
  if (offer.used >= offer.count) refuse("E_EXCHANGE_COUNT_NOT_ENOUGH"_code);
  if (!areFitting(world.role(), offer.cost, cards)) refuse("E_EXCHANGE_COST_NOT_ENOUGH"_code);
  GeneralRewards price = offer.cost, goods = offer.goods;
  price.setCostCardUid(cards);
  pay(world, price);
  goods.setChestBox(choice);
  ++offer.used;
  return grant(world, goods);
}

HeldItems heldItems(const Role& role) {
  return {role.festivalMoney, role.evolvePills, role.inscriptions,
          role.runes,         role.skins,       role.cards};
}

}  // namespace kelvara
