#include "base/Lookup.h"
#include "base/Random.h"
#include "config/InsLuckyInfo.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GearRules.h"
#include "model/RoleChanges.h"
#include "net/messages/BlessMessages.h"
#include "server/Answers.h"
#include "server/Blessings.h"

namespace kelvara {

namespace {

/// The rules for inscriptions or for runes, and the codes with which one is refused.
struct Kind {
  const GearRules& rules;
  int32_t missing, tooRare, same, clash;
};
constexpr Kind kInscription{kInscriptionRules, "E_INSCRIPTION_NOT_EXIST"_code,
                            "E_BLESS_CARD_INVALID"_code, "E_INSCRIPTION_SAME"_code,
                            "E_INSCRIPTION_CONFLICT"_code};
constexpr Kind kRune{kRuneRules, "E_RUNE_NOT_EXIST"_code, "E_ENCHANT_CARD_INVALID"_code,
                     "E_RUNE_SAME"_code, "E_RUNE_CONFLICT"_code};

/// The code that tells why the card can't take the gear `id`, or 0.
int32_t checkFit(const Kind& kind, const Card& card, int32_t id) {
  const std::optional<Gear> gear = kind.rules.find(id);
  if (!gear) return kind.missing;
  if (gear->rarity > kind.rules.topRarity(card)) return kind.tooRare;
  if (id == kRandomGear) return 0;
  if (id == card.*kind.rules.slot) return kind.same;
  return kind.rules.clashes(card, id) ? kind.clash : 0;
}

/// A random id of the table that fits the card; `kRandomGear` when none does.
int32_t roll(const Kind& kind, const auto& table, const Card& card) {
  std::vector<int32_t> fitting;
  for (const auto& [id, row] : table)
    if (id != kRandomGear && checkFit(kind, card, id) == 0) fitting.push_back(id);
  return fitting.empty() ? kRandomGear : fitting[util::random_int<size_t>(0, fitting.size() - 1)];
}

int32_t rollInscription(const Card& card) {
  return roll(kInscription, tables().all().inscriptions, card);
}

int32_t rollRune(const Card& card) { return roll(kRune, tables().all().runes, card); }

/// Takes the gold for putting gear on. Refuses if the player lacks the gear or the card can't take
/// it.
void payFor(GameWorld& world, const Kind& kind, const Card& card, int32_t id) {
  if (!kind.rules.held(world.role()).contains(id)) refuse(kind.missing);
  if (const int32_t result = checkFit(kind, card, id)) refuse(result);
  pay(world, RewardType::Gold, kind.rules.gold(kind.rules.find(id)->rarity));
}

/// Returns the decks that the card has left, since they now cost too much.
std::vector<int32_t> putOn(Role& role, const Kind& kind, Card& card, int32_t id) {
  card.*kind.rules.slot = id;
  remake(card);
  std::vector<int32_t> left;
  for (int32_t index = 0; index < std::ssize(role.decks.decks); ++index) {
    const std::vector<int64_t>& slots = role.decks.decks[index].cards;
    int32_t cost = 0;
    for (const int64_t uid : slots) cost += uid == 0 ? 0 : role.getCard(uid).getCost();
    if (contains(slots, card.uid) && cost > role.base.deckCost) left.push_back(index);
  }
  removeCardFromDecks(role.decks, card.uid, left);
  return left;
}

bool mayBless(GameWorld& world, int32_t times) {
  renewBlessings(world);
  return world.base().blessValue + times <= common().DailyBlessLimit;
}

/// Uses the inscriptions up, which brings the card luck, and notes what the player may now take.
void countBlessings(GameWorld& world, Card& card, int32_t id, int32_t times,
                    std::vector<int32_t> offered) {
  takeItem(world.role().inscriptions, id, times);
  world.base().blessValue += times;
  card.bless += times;
  for (const int32_t luck : InsLuckyInfo::instance().getRandomLucky(times)) card.lucky += luck;
  Blessings& blessings = world.state<Blessings>();
  blessings.card = card.uid;
  blessings.offered = std::move(offered);
}

void bless(GameWorld& world, const MessageCardBless& request, MessageReturnCardBless& reply) {
  Card& card = ownedCard(world, request.card);
  if (!mayBless(world, 1)) refuse("E_BLESS_DAILY_LIMITED"_code);
  reply.rolled = request.inscription == kRandomGear;
  const int32_t id = reply.rolled ? rollInscription(card) : request.inscription;
  if (id == kRandomGear) refuse("E_RANDOM_BLESS_VALID"_code);
  payFor(world, kInscription, card, request.inscription);

  countBlessings(world, card, request.inscription, 1, std::vector<int32_t>(reply.rolled, id));
  if (!reply.rolled) reply.leftDecks = putOn(world.role(), kInscription, card, id);
  reply.card = card;
  reply.card.inscription = id;
  reply.inscription = request.inscription;
  reply.gold = world.base().gold;
  reply.blessCount = world.base().blessValue;
}

void blessTen(GameWorld& world, const MessageBlessTen& request, MessageReturnBlessTen& reply) {
  Card& card = ownedCard(world, request.card);
  if (!mayBless(world, kTenBlessCount)) refuse("E_BLESS_DAILY_LIMITED"_code);
  if (countOf(world.role().inscriptions, kRandomGear) < kTenBlessCount)
    refuse("E_INSCRIPTION_NOT_ENOUGH"_code);
  while (std::ssize(reply.inscriptions) < kTenBlessCount)
    reply.inscriptions.push_back(rollInscription(card));
  if (contains(reply.inscriptions, kRandomGear)) refuse("E_BLESS_CARD_TEN_INVALID"_code);
  pay(world, RewardType::Money, tenBlessPrice(world.base()));

  countBlessings(world, card, kRandomGear, kTenBlessCount, reply.inscriptions);
  reply.card = card;
}

/// Takes one of the offers of a single roll or of ten.
template <class Request>
void takeOffered(GameWorld& world, const Request& request, typename Request::Reply& reply) {
  Card& card = ownedCard(world, request.card);
  Blessings& blessings = world.state<Blessings>();
  if (blessings.card != card.uid || !contains(blessings.offered, request.inscription))
    refuse("E_RANDOM_BLESS_VALID"_code);
  if (const int32_t result = checkFit(kInscription, card, request.inscription)) refuse(result);

  blessings.offered.clear();
  reply.leftDecks = putOn(world.role(), kInscription, card, request.inscription);
  reply.card = card;
}

/// Luck replaces the evolutions that the inscription would otherwise need.
void blessLucky(GameWorld& world, const MessageInsBless& request, MessageReturnInsBless& reply) {
  Card& card = ownedCard(world, request.card);
  if (!isLucky(card)) refuse("E_NOT_ENOUGH_LUCKY"_code);
  if (!contains(luckyInscriptions(card), request.inscription)) refuse(kInscription.clash);
  if (request.inscription == card.inscription) refuse(kInscription.same);

  card.lucky = 0;
  reply.leftDecks = putOn(world.role(), kInscription, card, request.inscription);
  reply.card = card;
  reply.gold = world.base().gold;
}

void enchant(GameWorld& world, const MessageCardEnchant& request, MessageReturnCardEnchant& reply) {
  Card& card = ownedCard(world, request.card);
  const int32_t id = request.rune == kRandomGear ? rollRune(card) : request.rune;
  if (id == kRandomGear || !hasAllStars(card)) refuse(kRune.tooRare);
  payFor(world, kRune, card, request.rune);

  takeItem(world.role().runes, request.rune);
  reply.leftDecks = putOn(world.role(), kRune, card, id);
  reply.card = card;
  reply.rune = request.rune;
  reply.gold = world.base().gold;
}

const Answers kAnswers{answer<bless>,      answer<takeOffered<MessageConfirmRandomBless>>,
                       answer<blessTen>,   answer<takeOffered<MessageConfirmBlessTen>>,
                       answer<blessLucky>, answer<enchant>};

}  // namespace

}  // namespace kelvara
