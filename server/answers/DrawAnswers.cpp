#include "base/Lookup.h"
#include "model/CardRules.h"
#include "model/ShopRules.h"
#include "net/messages/CardMessages.h"
#include "net/messages/MainMessages.h"
#include "server/Answers.h"
#include "server/Ledger.h"
#include "server/ShopCatalogue.h"

namespace kelvara {

namespace {

constexpr int32_t kPiecesAtOnce = 5;

struct FirstDraw {
  static constexpr const char* kName = "first draw";
  int32_t isMade = 0;
};

/// 0 when the chances add up to less than was rolled.
int32_t roll(const std::map<int32_t, float>& chances) {
  std::mt19937 generator = Random::instance().generator();
  float left = std::uniform_real_distribution(0.0f, 100.0f)(generator);
  for (const auto& [id, chance] : chances)
    if ((left -= chance) < 0) return id;
  return 0;
}

GeneralRewards drawFrom(const ShopInfo& offer, const ShopCatalogue::Draw& draw) {
  GeneralRewards drawn;
  for (int32_t i = 0; i < draw.count; ++i) {
    const int32_t card = roll(offer.cards);
    drawn.pushCard({.id = card ? card : offer.cards.rbegin()->first}, 1);  // after a rounding error
    if (const int32_t pieces = roll(offer.cards2)) drawn.pushCardPiece({pieces, kPiecesAtOnce});
  }
  if (draw.tokens > 0) drawn.pushToken(draw.tokens);
  return drawn;
}

void buyCard(GameWorld& world, const MessageBuyCard& request, MessageReturnBuyCard& reply) {
  const ShopStruct& shop = world.player.settings.shop;
  const ShopInfo* offer = findBy(shop.infos, &ShopInfo::id, request.offer);
  const auto* draw =
      findBy(shopCatalogue().draws, [](const auto& each) { return each.offer.id; }, request.offer);
  const DateTime now = world.now();
  if (!offer || !draw || offer->cards.empty() || !isOnSale(*offer, now))
    refuse("E_NOT_FIND_GOODS"_code);
  if (world.base().vipLevel < offer->vip) refuse("E_NOT_ENOUGH_VIP"_code);
  if (std::ssize(world.role().cards) > bagCapacity(world.base())) refuse("E_CARD_BAG_FULL"_code);

  const auto discount = suitableDiscount(shop.discounts, offer->currency, now);
  const int32_t cost = priceTag(*offer, discount, now).cost;
  pay(world, {{priceIn(offer->currency, cost)}});
  if (offer->currency == ShopCurrency::Money) world.base().moneyCardDraws += draw->count;
  reply.rewards = grant(world, drawFrom(*offer, *draw));
  // The base record lacks this currency, so the client learns of the payment as a negative gain.
  if (offer->currency == ShopCurrency::Festival) reply.rewards.festivalMoney.push_back({0, -cost});
}

void drawFirstCards(GameWorld& world, const MessageEndFirstTutorial&,
                    MessageReturnEndFirstTutorial& reply) {
  if (std::exchange(world.state<FirstDraw>().isMade, 1)) refuse("E_GOODS_BUY_OUT"_code);
  reply.cards = grant(world, shopCatalogue().tutorialCards).cards;
  advanceTutorial(world);
  reply.decks = world.role().decks;
}

const Answers kAnswers{answer<buyCard>, answer<drawFirstCards>};

}  // namespace

}  // namespace kelvara
