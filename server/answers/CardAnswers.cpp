#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/RoleChanges.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/CardMessages.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

void lockCard(GameWorld& world, const MessageCardLock& request, MessageReturnCardLock& reply) {
  Card& card = ownedCard(world, request.card);
  card.locked = request.locked != 0;
  reply.card = card;
}

GeneralRewardsReturn takeSkinOff(GameWorld& world, const Card& card) {
  const SkinConfig* skin = tables().getSkinConfig(card.skin);
  if (!skin) refuse("E_SKIN_NOT_EXIST"_code);
  const int32_t cost = common().getRemoveCardSkinCost(skin->rarity);
  pay(world, RewardType::Crystal, cost);
  GeneralRewards item;
  item.pushSkinInstance({card.skin, 1});
  return grant(world, item);
}

void putSkinOn(GameWorld& world, const Card& card, int32_t id) {
  const SkinConfig* skin = tables().getSkinConfig(id);
  const CardConfig* config = configOf(card);
  if (!skin || countOf(world.role().skins, id) < 1) refuse("E_SKIN_NOT_EXIST"_code);
  if (card.skin == id) refuse("E_SKIN_SAME"_code);
  if (!config || skin->cardId != card.id || card.stars < config->maxStar || card.skin != 0)
    refuse("E_CARD_CHANGE_SKIN_INVALID"_code);
  takeItem(world.role().skins, id);
}

void changeSkin(GameWorld& world, const MessageCardChangeSkin& request,
                MessageReturnCardChangeSkin& reply) {
  Card& card = ownedCard(world, request.card);
  if (request.skin == 0)
    reply.rewards = takeSkinOff(world, card);
  else
    putSkinOn(world, card, request.skin);
  card.makeInfo(card.id, card.level, card.stars, card.inscription, card.rune, request.skin);
  reply.card = card;
}

void growStrategy(GameWorld& world, const MessageStrategyGrowup& request,
                  MessageReturnStrategyGrowup& reply) {
  if (!world.role().strategies.contains(request.strategy)) refuse("E_STRATEGY_NOT_EXIST"_code);
  Strategy& strategy = world.role().strategies[request.strategy];
  const RoleBase& base = world.base();
  if (strategy.level >= std::min(base.level, tables().getStrategyMaxLevel()))
    refuse("E_STRATEGY_ALREADY_MAX_LEVEL"_code);
  pay(world, RewardType::Gold, strategyGrowupGold(strategy));
  ++strategy.level;
  reply = {.uid = strategy.uid,
           .strategy = strategy,
           .gold = base.gold,
           .money = base.money,
           .crystal = base.crystal};
}

const Answers kAnswers{answer<lockCard>, answer<changeSkin>, answer<growStrategy>};

}  // namespace

}  // namespace kelvara
