#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/RoleChanges.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/CardMessages.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

int32_t lockCard(GameWorld& world, const MessageCardLock& request, MessageReturnCardLock& reply) {
  Card* card = ownedCard(world, request.card);
  if (!card) return "E_CARD_NOT_EXIST"_code;
  card->locked = request.locked != 0;
  reply.card = *card;
  return 0;
}

int32_t takeSkinOff(GameWorld& world, const Card& card, GeneralRewardsReturn& returned) {
  const SkinConfig* skin = tables().getSkinConfig(card.skin);
  if (!skin) return "E_SKIN_NOT_EXIST"_code;
  const int32_t cost = common().getRemoveCardSkinCost(skin->rarity);
  if (const int32_t result = pay(world, RewardType::Crystal, cost)) return result;
  GeneralRewards item;
  item.pushSkinInstance({card.skin, 1});
  returned = grant(world, item);
  return 0;
}

int32_t putSkinOn(GameWorld& world, const Card& card, int32_t id) {
  const SkinConfig* skin = tables().getSkinConfig(id);
  const CardConfig* config = configOf(card);
  if (!skin || countOf(world.role().skins, id) < 1) return "E_SKIN_NOT_EXIST"_code;
  if (card.skin == id) return "E_SKIN_SAME"_code;
  if (!config || skin->cardId != card.id || card.stars < config->maxStar || card.skin != 0)
    return "E_CARD_CHANGE_SKIN_INVALID"_code;
  takeItem(world.role().skins, id);
  return 0;
}

int32_t changeSkin(GameWorld& world, const MessageCardChangeSkin& request,
                   MessageReturnCardChangeSkin& reply) {
  Card* card = ownedCard(world, request.card);
  if (!card) return "E_CARD_NOT_EXIST"_code;
  if (const int32_t result = request.skin == 0 ? takeSkinOff(world, *card, reply.rewards)
                                               : putSkinOn(world, *card, request.skin))
    return result;
  card->makeInfo(card->id, card->level, card->stars, card->inscription, card->rune, request.skin);
  reply.card = *card;
  reply.base = world.base();
  return 0;
}

int32_t growStrategy(GameWorld& world, const MessageStrategyGrowup& request,
                     MessageReturnStrategyGrowup& reply) {
  if (!world.role().strategies.contains(request.strategy)) return "E_STRATEGY_NOT_EXIST"_code;
  Strategy& strategy = world.role().strategies[request.strategy];
  const RoleBase& base = world.base();
  if (strategy.level >= std::min(base.level, tables().getStrategyMaxLevel()))
    return "E_STRATEGY_ALREADY_MAX_LEVEL"_code;
  if (const int32_t result = pay(world, RewardType::Gold, strategyGrowupGold(strategy)))
    return result;
  ++strategy.level;
  reply = {.uid = strategy.uid,
           .strategy = strategy,
           .gold = base.gold,
           .money = base.money,
           .crystal = base.crystal};
  return 0;
}

const Answers kAnswers{answer<lockCard>, answer<changeSkin>, answer<growStrategy>};

}  // namespace

}  // namespace kelvara
