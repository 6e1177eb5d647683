#include <algorithm>
#include <functional>
#include <set>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "model/RoleChanges.h"
#include "net/messages/CardMessages.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

/// Refuses cards that can't be used up.
void checkSpare(const Role& role, const std::vector<int64_t>& uids, int64_t mother = 0) {
  if (std::set(uids.begin(), uids.end()).size() < uids.size()) refuse("E_CARD_SON_SAME"_code);
  for (const int64_t uid : uids) {
    if (!role.cards.contains(uid)) refuse("E_CARD_NOT_EXIST"_code);
    if (uid == mother) refuse("E_CARD_SON_SAME_AS_MOTHER"_code);
    if (role.decks.isCardInDecks(uid)) refuse("E_CARD_SON_IN_DECK"_code);
    if (role.cards.at(uid).locked) refuse("E_CARD_INFO_ERROR"_code);
  }
  if (uids.empty()) refuse("E_CARD_NOT_EXIST"_code);
}

void useUp(Role& role, const std::vector<int64_t>& uids) {
  for (const int64_t uid : uids) role.cards.erase(uid);
}

void growup(GameWorld& world, const MessageCardGrowup& request, MessageReturnCardGrowup& reply) {
  Role& role = world.role();
  Card& mother = ownedCard(world, request.mother);
  if (hasTopLevel(mother)) refuse("E_CARD_ALREADY_MAX_LEVEL"_code);
  std::vector<int64_t> materials(request.materials.begin(), request.materials.end());
  std::erase(materials, 0);
  checkSpare(role, materials, mother.uid);
  const int32_t gold =
      common().getGrowupGold(mother.id, mother.level, static_cast<int32_t>(materials.size()));
  pay(world, RewardType::Gold, gold);

  for (const Card& material : heldCards(role, materials)) mother = fed(mother, supplyExp(material));
  useUp(role, materials);
  advanceTutorial(world);
  reply = {.mother = mother.uid,
           .materials = request.materials,
           .card = remake(mother),
           .gold = role.base.gold};
}

void evolve(GameWorld& world, const MessageCardEvolve& request, MessageReturnCardEvolve& reply) {
  Role& role = world.role();
  Card& card = ownedCard(world, request.card);
  const CardEvolveConfig price = evolvePrice(card);
  if (hasAllEvolutions(card) || price.pillCount == 0) refuse("E_CARD_ALREADY_MAX_LEVEL"_code);
  if (countOf(role.evolvePills, price.pillType) < price.pillCount)
    refuse("E_EVOLVE_PILL_NOT_ENOUGH"_code);
  pay(world, RewardType::Gold, price.gold);

  takeItem(role.evolvePills, price.pillType, price.pillCount);
  ++card.evolve;
  reply = {.card = card, .pill = role.evolvePills[price.pillType], .gold = role.base.gold};
}

void compose(GameWorld& world, const MessageCardCompose& request, MessageReturnCardCompose& reply) {
  Role& role = world.role();
  Card& mother = ownedCard(world, request.mother);
  checkSpare(role, {request.son}, request.mother);
  const Card son = role.cards[request.son];
  if (son.id != mother.id) refuse("E_CARD_NOT_SAME"_code);
  if (hasAllStars(mother)) refuse("E_CARD_ALREADY_MAX_STAR"_code);
  if (starUpClashes(mother, son)) refuse("E_INSCRIPTION_CONFLICT"_code);
  pay(world, RewardType::Gold, starUpGold(mother, son));

  mother.stars = starsAfter(mother, son);
  useUp(role, {son.uid});
  reply = {.mother = mother.uid, .son = son.uid, .card = remake(mother), .gold = role.base.gold};
}

void sellCards(GameWorld& world, const MessageCardSell& request, MessageReturnCardSell& reply) {
  Role& role = world.role();
  checkSpare(role, request.cards);
  const SaleYield yield = saleYield(heldCards(role, request.cards));
  useUp(role, request.cards);
  reply = {.cards = request.cards,
           .gold = role.base.gold += yield.gold,
           .token = role.base.token += yield.token};
}

void sellInscriptions(GameWorld& world, const MessageInscriptionSell& request,
                      MessageReturnInscriptionSell& reply) {
  auto left = world.role().inscriptions;
  for (const int32_t id : request.inscriptions) {
    if (!isSellableInscription(id)) refuse("E_INSCRIPTION_NOT_EXIST"_code);
    if (!pay(left[id].count, 1)) refuse("E_INSCRIPTION_NOT_ENOUGH"_code);
    if (left[id].count == 0) left.erase(id);
    reply.crystal += inscriptionYield(id);
  }
  world.role().inscriptions = left;
  world.base().crystal += reply.crystal;
  reply.inscriptions = request.inscriptions;
  reply.rewards.crystal = reply.crystal;
}

/// As many experience cards as fit into `exp`, the richest first.
void pushExperienceCards(GeneralRewards& refund, int32_t exp) {
  std::map<int32_t, int32_t, std::greater<>> kindsByExp;
  for (const CardConfig& kind : tables().all().cards)
    if (kind.type == CardConfig::Experience && kind.exp > 0) kindsByExp[kind.exp] = kind.id;
  for (const auto& [gives, id] : kindsByExp) {
    if (exp >= gives) refund.pushCard({.id = id}, exp / gives);
    exp %= gives;
  }
}

// Each takes one kind of growth from the card, and adds what comes back for it.

void resetGrowth(Card& card, GeneralRewards& refund) {
  pushExperienceCards(refund, tables().getCardTotalExp(card));
  std::vector<CardEvolveConfig> prices;
  tables().getTotalEvolves(card, prices);
  for (const CardEvolveConfig& price : prices)
    refund.pushCardEvolvePill({price.pillType, price.pillCount});
  card.level = 1;
  card.exp = card.evolve = 0;
}

void resetBless(Card& card, GeneralRewards& refund) {
  refund.pushInscriptionInstance({std::exchange(card.inscription, 0), 1});
}

void resetEnchant(Card& card, GeneralRewards& refund) {
  refund.pushRuneInstance({std::exchange(card.rune, 0), 1});
}

struct Reset {
  const ResetRule& rule;
  void (*takeBack)(Card&, GeneralRewards&);
};
constexpr std::array<Reset, 3> kResets{
    {{kGrowthReset, resetGrowth}, {kBlessReset, resetBless}, {kEnchantReset, resetEnchant}}};

void reset(GameWorld& world, const MessageCardReset& request, MessageReturnCardReset& reply) {
  Card& card = ownedCard(world, request.card);
  const Reset* kind = findAt(kResets, request.kind);
  if (!kind || card.locked || !kind->rule.applies(card)) refuse("E_CARD_INFO_ERROR"_code);
  if (kind->rule.needsBareCard && world.role().decks.isCardInDecks(card.uid))
    refuse("E_CARD_IN_DECK"_code);
  if (kind->rule.needsBareCard && hasGear(card)) refuse("E_CARD_REESET_ERROR"_code);
  const int32_t cost = kind->rule.cost(card).value_or(CommonConfig::kNotForSale);
  pay(world, RewardType::Crystal, cost);

  GeneralRewards refund;
  kind->takeBack(card, refund);
  reply.uid = card.uid;
  reply.kind = request.kind;
  reply.card = remake(card);
  reply.rewards = grant(world, refund);
}

void exchangePieces(GameWorld& world, const MessageCardPieceExchange& request,
                    MessageReturnCardPieceExchange& reply) {
  const int32_t need = piecesNeeded(request.cardId);
  if (need < 1) refuse("E_CARD_NOT_EXIST"_code);
  GeneralRewards price, card;
  price.pushCardPiece({request.cardId, need});
  pay(world, price);
  card.pushCard({.id = request.cardId}, 1);
  reply.card = grant(world, card).cards.at(0);
}

const Answers kAnswers{answer<growup>,        answer<evolve>,           answer<compose>,
                       answer<sellCards>,     answer<sellInscriptions>, answer<reset>,
                       answer<exchangePieces>};

}  // namespace

}  // namespace kelvara
