#include "config/ExpeditionManager.h"
#include "net/messages/TowerMessages.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Decks.h"
#include "server/Rankings.h"
#include "server/Rivals.h"

namespace kelvara {

namespace {

/// The stars of the best rival.
constexpr int64_t kBestStars = 36;

/// Grows by one every Monday. It is the index of the week's Thursday, which is the same in all time
/// zones.
int32_t weekNumber(const GameWorld& world) {
  return world.now().addDays(3 - world.now().getDayOfWeek()).getWeekIndex();
}

struct ExpeditionWeek {
  static constexpr const char* kName = "expedition";
  int32_t week = 0;  // of the player's record
  int32_t starsOfLastWeek = 0;

  void start(GameWorld& world) { week = weekNumber(world); }
};

/// Every week begins a new expedition; only the decks are kept.
ExpeditionInfo& expeditionOf(GameWorld& world) {
  ExpeditionInfo& info = world.role().expedition;
  ExpeditionWeek& state = world.state<ExpeditionWeek>();
  if (const int32_t week = weekNumber(world); week != state.week) {
    state = {week, week == state.week + 1 ? info.totalStars : 0};
    info.clear();
  }
  return info;
}

bool isOpen(const GameWorld& world) {
  const ExpeditionManager& table = ExpeditionManager::instance();
  return isRunning(world, table.starttime, table.endtime);
}

void getExpedition(GameWorld& world, const MessageGetExpeditionPlayers&,
                   MessageReturnGetExpeditionPlayers& reply) {
  reply.info = expeditionOf(world);
}

void rank(GameWorld& world, int32_t stars, ExpeditionRanking& reply) {
  for (const PlayerInfoTop10& row : topTen(world, stars, kBestStars)) {
    reply.players.push_back(row.player);
    reply.stars.push_back(static_cast<int32_t>(row.points));
  }
}

void getTop10(GameWorld& world, const MessageExpeditionTop10&,
              MessageReturnExpeditionTop10& reply) {
  if (!isOpen(world)) refuse("E_EVENT_CLOSE"_code);
  rank(world, expeditionOf(world).totalStars, reply);
}

void getLastTop10(GameWorld& world, const MessageExpeditionLastTop10&,
                  MessageReturnExpeditionLastTop10& reply) {
  expeditionOf(world);
  rank(world, world.state<ExpeditionWeek>().starsOfLastWeek, reply);
}

void updateDecks(GameWorld& world, const MessageUpdateExpeditionDeck& request) {
  for (const Deck& deck : request.decks)
    if (!isSound(deck, kAllSlots)) refuse("E_UPDATE_DECK_ERROR"_code);
  expeditionOf(world).decks = request.decks;
}

void heal(ExpeditionInfo& info, int32_t kind) {
  std::erase_if(info.woundedCards, [kind](const Card& wounded) { return wounded.id == kind; });
}

void recover(GameWorld& world, const MessageExpeditionRecover& request,
             MessageReturnExpeditionRecover& reply) {
  if (!isOpen(world)) refuse("E_EVENT_CLOSE"_code);
  ExpeditionInfo& info = expeditionOf(world);
  ExpeditionInfo healed = info;
  for (const int64_t uid : request.cards)
    if (const Card* card = findIn(world.role().cards, uid)) heal(healed, card->id);
  if (healed != info) {  // the wounds that the player saw may have been last week's
    const int32_t* price = findAt(ExpeditionManager::instance().recoverPrices, info.heals);
    if (!price) refuse("E_EXPEDITION_OVER_RECOVER"_code);
    pay(world, RewardType::Money, *price);
    ++healed.heals;
    info = healed;
  }
  reply.info = info;
}

/// The levels of a battlefield are won in their order, each once.
void startExpedition(GameWorld& world, const MessageExpeditionStart& request,
                     MessageReturnExpeditionStart& reply) {
  const ExpeditionManager& table = ExpeditionManager::instance();
  const Role& role = world.role();
  if (!isOpen(world)) refuse("E_EVENT_CLOSE"_code);
  const ExpeditionBattleField* field = table.getBattleFieldInfo(request.battlefield);
  const int32_t* last = findAt(expeditionOf(world).lastLevel, request.battlefield);
  if (!field || !last || !contains(field->levels, request.level)) refuse("E_LEVEL_ERROR"_code);
  const int32_t ahead = table.getBattleFieldLevelIndex(field->bfid, request.level) -
                        table.getBattleFieldLevelIndex(field->bfid, *last);
  if (ahead < 1) refuse("E_BATTLE_ALREADY_CLEAR"_code);
  if (ahead > 1) refuse("E_LEVEL_UNCOMPLETE"_code);

  const std::vector<Card> cards = localSide(role, role.expedition.decks[field->bfid]).cards;
  if (!ExpeditionManager::checkDeckCardCountry(cards, field->countries))
    refuse("E_EXPEDITION_COUNTRY_ERROR"_code);
  if (!ExpeditionManager::checkDeckCardLive(role, cards)) refuse("E_EXPEDITION_DEAD"_code);
  const ExpeditionLevelInfo& level = *table.getLevelInfo(request.level);
  payPP(world, level.pp);
  reply.level = level.id;
  reply.special = level.special;
  beginBattle(world, request, reply, sideOf(level, field->AI),
              {request.battlefield, request.level});
}

void endExpedition(GameWorld& world, const MessageExpeditionEnd& request,
                   MessageReturnExpeditionEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.battlefield, request.level});
  ExpeditionInfo& info = world.role().expedition;
  for (const Card& card : fought.cardsLeft) {
    heal(info, card.id);
    if (card.hp < world.role().getCard(card.uid).hp) info.woundedCards.push_back(card);
  }
  GeneralRewards rewards;
  if (fought.won) {
    const ExpeditionManager& table = ExpeditionManager::instance();
    const ExpeditionLevelInfo& level = *table.getLevelInfo(request.level);
    const int32_t before = info.totalStars;
    info.totalStars += level.star;
    rewards = level.reward;
    addRewards(rewards, marksPassed(table.rewardAt(world.now()).points, &PtsReward::pts, before,
                                    info.totalStars));
    info.lastLevel[request.battlefield] = level.id;
    info.rank = placeByPoints(info.totalStars, kBestStars);
  }
  reply.info = info;
  reply.rewards = grant(world, rewards);
}

const Answers kAnswers{answer<getExpedition>, answer<getTop10>, answer<getLastTop10>,
                       answer<updateDecks>,   answer<recover>,  answer<startExpedition>,
                       answer<endExpedition>};

}  // namespace

}  // namespace kelvara
