#include "config/ExpeditionManager.h"
#include "net/ErrorKeys.h"
#include "server/Battles.h"
#include "server/Rivals.h"

namespace kelvara {

namespace {

/// What the first of the rivals has.
constexpr int64_t kBestStars = 36;

/// The levels of a battlefield are won in their order, each once.
int32_t startExpedition(GameWorld& world, const MessageExpeditionStart& request,
                        MessageReturnExpeditionStart& reply) {
  const ExpeditionManager& table = ExpeditionManager::instance();
  const Role& role = world.role();
  if (!isRunning(world, table.starttime, table.endtime)) return "E_EVENT_CLOSE"_code;
  const ExpeditionBattleField* field = table.getBattleFieldInfo(request.battlefield);
  const int32_t* last = findAt(role.expedition.lastLevel, request.battlefield);
  if (!field || !last || !contains(field->levels, request.level)) return "E_LEVEL_ERROR"_code;
  const int32_t ahead = table.getBattleFieldLevelIndex(field->bfid, request.level) -
                        table.getBattleFieldLevelIndex(field->bfid, *last);
  if (ahead != 1) return ahead < 1 ? "E_BATTLE_ALREADY_CLEAR"_code : "E_LEVEL_UNCOMPLETE"_code;

  const std::vector<Card> cards = localSide(role, role.expedition.decks[field->bfid]).cards;
  if (!ExpeditionManager::checkDeckCardCountry(cards, field->countries))
    return "E_EXPEDITION_COUNTRY_ERROR"_code;
  if (!ExpeditionManager::checkDeckCardLive(role, cards)) return "E_EXPEDITION_DEAD"_code;
  const ExpeditionLevelInfo& level = *table.getLevelInfo(request.level);
  if (const int32_t result = payPP(world, level.pp)) return result;
  reply.level = level.id;
  reply.special = level.special;
  return beginBattle(world, request, reply, sideOf(level, field->AI),
                     {request.battlefield, request.level});
}

int32_t endExpedition(GameWorld& world, const MessageExpeditionEnd& request,
                      MessageReturnExpeditionEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.battlefield, request.level});
  if (fought.refusal) return fought.refusal;
  ExpeditionInfo& info = world.role().expedition;
  for (const Card& card : fought.cardsLeft) {
    std::erase_if(info.woundedCards, [&](const Card& earlier) { return earlier.id == card.id; });
    if (card.hp < world.role().getCard(card.uid).hp) info.woundedCards.push_back(card);
  }
  GeneralRewards rewards;
  if (fought.won) {
    const ExpeditionLevelInfo& level = *ExpeditionManager::instance().getLevelInfo(request.level);
    rewards = level.reward;
    info.lastLevel[request.battlefield] = level.id;
    info.totalStars += level.star;
    info.rank = placeByPoints(info.totalStars, kBestStars);
  }
  reply.info = info;
  return reward(world, reply, rewards);
}

const Answers kAnswers{answer<startExpedition>, answer<endExpedition>};

}  // namespace

}  // namespace kelvara
