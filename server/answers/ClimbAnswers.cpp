#include "base/Lookup.h"
#include "config/CardPool.h"
#include "config/Tables.h"
#include "model/ClimbRules.h"
#include "net/messages/SmashRogMessages.h"
#include "net/messages/TowerMessages.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Decks.h"
#include "server/Replays.h"
#include "server/ShopCatalogue.h"

// The modes in which the player climbs floor after floor: the tower, smash and rog.

namespace kelvara {

namespace {

template <class Start>
void beginFloor(GameWorld& world, const Start& request, typename Start::Reply& reply,
                const LevelDifficulty& floor, int32_t id, int32_t usualHp = 0) {
  pay(world, RewardType::AP, floor.ap);
  reply.special = floor.special;
  BattlePlayerInfo enemy = sideOf(floor);
  if (enemy.hp == 0) enemy.hp = usualHp;
  beginBattle(world, request, reply, enemy, {id});
}

/// Goes one floor up, and returns what that gives.
GeneralRewards climb(const LevelDifficulty& beaten, int32_t& floor, int32_t& highest) {
  const bool isFirst = ++floor > highest;
  highest = std::max(highest, floor);
  return rewardsOf(beaten, isFirst);
}

// --- The tower

GeneralRewards climbTower(GameWorld& world, const TowerInfo& floor) {
  RoleBase& base = world.base();
  if (!isBelowBestFloor(base)) return climb(floor, base.towerFloor, base.towerTopFloor);
  ++base.towerFloor;
  return repeatRewards(floor, world.now());
}

void startTower(GameWorld& world, const MessageTowerStart& request,
                MessageReturnTowerStart& reply) {
  const TowerInfo* floor = nextTowerFloor(world.base());
  if (!floor) refuse("E_LEVEL_ERROR"_code);
  if (!storyUnlock(world.role(), floor)) refuse("E_LEVEL_UNLOCK"_code);
  beginFloor(world, request, reply, *floor, floor->Floor);
}

void endTower(GameWorld& world, const MessageTowerEnd& request, MessageReturnTowerEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  GeneralRewards rewards;
  if (fought.won) {
    keepReplay(world, request.level, kTowerReplays, fought.replay);
    rewards = climbTower(world, *TowerInfoManager::instance().getTowerInfo(request.level));
  }
  reply.rewards = grant(world, rewards);
}

void clearTowerFloor(GameWorld& world, TowerSweepReply& reply) {
  const TowerInfo* floor = nextTowerFloor(world.base());
  if (!floor || !isBelowBestFloor(world.base())) refuse("E_LEVEL_UNCOMPLETE"_code);
  pay(world, RewardType::AP, floor->ap);
  reply.rewards.push_back(grant(world, climbTower(world, *floor)));
}

void clearOne(GameWorld& world, const MessageTowerOne&, MessageReturnTowerOne& reply) {
  clearTowerFloor(world, reply);
}

void clearMany(GameWorld& world, const MessageTowerTen&, MessageReturnTowerTen& reply) {
  try {
    while (true) clearTowerFloor(world, reply);
  } catch (const Refusal&) {
    if (reply.rewards.empty()) throw;
  }
}

void resetTower(GameWorld& world, const MessageTowerReset&) {
  RoleBase& base = world.base();
  if (base.towerFloor == 0) refuse("E_CAMPAIGN_NONEED_RESET"_code);
  if (towerResetsLeft(base, world.now()) <= 0) refuse("E_CAMPAIGN_RESET_ERROR"_code);
  if (isNewDay(world, base.towerResetTime)) base.towerResetCount = 0;
  ++base.towerResetCount;
  base.towerFloor = 0;
}

// --- Smash and rog: a run lasts until the first defeat, and no longer than its week

/// Brings a run's week and day up to date. Resets and refreshes are counted by the day.
template <class Run>
Run& renewed(GameWorld& world, Run& run) {
  if (run.serverWord1 > 0 && run.serverWord1 != weekOf(world)) run = {};
  run.serverWord1 = weekOf(world);
  if (isNewDay(world, run.time)) run.resetCount = run.refreshCount = 0;
  return run;
}

/// Refuses a run that may not go on to that floor.
void checkOnwards(GameWorld& world, const Climb& table, int32_t runState, const ClimbLevel* level) {
  if (!isInProggress(table, world.now())) refuse("E_EVENT_CLOSE"_code);
  if (runState == kRunOver) refuse("E_CAMPAIGN_NEED_RESET"_code);
  if (!level) refuse("E_LEVEL_ERROR"_code);
}

/// Goes one floor up in a run, whose table also rewards some of the floors.
GeneralRewards climb(const Climb& table, const ClimbLevel& beaten, auto& run) {
  const int32_t before = run.progress;
  GeneralRewards rewards = climb(beaten, run.floor, run.progress);
  addRewards(rewards,
             marksPassed(table.config->reward.points, &PtsReward::pts, before, run.progress));
  return rewards;
}

/// Takes the price of another enemy on the same floor.
void payRefresh(GameWorld& world, auto& run, int32_t allowed, int32_t price) {
  if (run.runState == kRunOver) refuse("E_CAMPAIGN_NEED_RESET"_code);
  if (run.refreshCount >= allowed) refuse("E_REFRESH_ERROR"_code);
  pay(world, RewardType::Money, price);
  ++run.refreshCount;
}

/// Back to the first floor, whose enemy is yet to be drawn.
void resetRun(auto& run, int32_t allowed) {
  if (run.resetCount >= allowed) refuse("E_CAMPAIGN_RESET_ERROR"_code);
  ++run.resetCount;
  run.floor = run.runState = run.levelId = 0;
}

// --- Smash

const SmashManager& smash() { return SmashManager::instance(); }

SmashInfo& smashOf(GameWorld& world) {
  SmashInfo& run = renewed(world, world.role().smash);
  if (!smash().getSmashLevel(run.levelId)) run.levelId = smash().randSmashId(run.floor);
  return run;
}

GeneralRewards climbSmash(SmashInfo& run, const SmashLevel& beaten) {
  GeneralRewards rewards = climb(smash(), beaten, run);
  run.levelId = smash().randSmashId(run.floor);
  return rewards;
}

void getSmash(GameWorld& world, const MessageSmashGet&, MessageReturnSmashGet& reply) {
  reply.info = smashOf(world);
}

void resetSmash(GameWorld& world, const MessageSmashReset&, MessageReturnSmashReset& reply) {
  SmashInfo& run = smashOf(world);
  if (run.floor == 0 && run.runState != kRunOver) refuse("E_CAMPAIGN_NONEED_RESET"_code);
  resetRun(run, vipOf(world.base()).smashReset);
  reply.info = smashOf(world);
}

void refreshSmash(GameWorld& world, const MessageSmashRefresh&, MessageReturnSmashRefresh& reply) {
  SmashInfo& run = smashOf(world);
  payRefresh(world, run, vipOf(world.base()).smashRefresh, common().SmashRefresh);
  run.levelId = drawAnew(run.levelId, [&] { return smash().randSmashId(run.floor); });
  reply.info = run;
}

void exploreSmash(GameWorld& world, const MessageSmashExplore&, MessageReturnSmashExplore& reply) {
  SmashInfo& run = smashOf(world);
  const SmashLevel* level = smash().getSmashLevel(run.levelId);
  checkOnwards(world, smash(), run.runState, level);
  if (!canExplore(run)) refuse("E_LEVEL_UNCOMPLETE"_code);
  pay(world, RewardType::AP, level->ap);
  const GeneralRewards rewards = climbSmash(run, *level);
  reply.info = run;
  reply.rewards = grant(world, rewards);
}

void startSmash(GameWorld& world, const MessageSmashStart& request,
                MessageReturnSmashStart& reply) {
  const SmashInfo& run = world.role().smash;
  const SmashLevel* level = smash().getSmashLevel(run.levelId);
  checkOnwards(world, smash(), run.runState, level);
  beginFloor(world, request, reply, *level, level->id, common().SmashEnemyHP);
}

void endSmash(GameWorld& world, const MessageSmashEnd& request, MessageReturnSmashEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  SmashInfo& run = world.role().smash;
  GeneralRewards rewards;
  if (fought.won)
    rewards = climbSmash(run, *smash().getSmashLevel(request.level));
  else
    run.runState = kRunOver;
  reply.info = run;
  reply.rewards = grant(world, rewards);
}

// --- Rog. The floor's offer is kept in the run: cards in `list1`, inscriptions in `list2`.

constexpr int32_t kFirstOffer = 10, kFirstPicks = 5, kOffer = 3;
constexpr int32_t kFloorsPerPool = 10, kLastInscriptionPool = 4;

const RogManager& rog() { return RogManager::instance(); }

/// The type of the pool in that place, or of the last one.
int32_t cardPoolType(int32_t place) {
  const auto& pools = CardPool::instance().rogPools();
  if (pools.empty()) return 0;
  return std::next(pools.begin(), std::min<int64_t>(place, std::ssize(pools) - 1))->first;
}

/// Draws the enemy and the offer of a new floor, and brings the lent cards to its level.
void arrive(RogInfo& run) {
  const int32_t pool = run.floor / kFloorsPerPool;
  run.levelId = rog().randRogId(run.floor);
  std::vector<int32_t> held;
  for (Card& card : run.cards) {
    card = lentCard(run, card.id, card.inscription);
    held.push_back(card.id);
  }
  run.list1 = run.list2 = {};
  if (isCardFloor(run))
    run.list1 =
        tables().getRogRandomCard(held.empty() ? kFirstOffer : kOffer, held, cardPoolType(pool));
  else
    run.list2 = tables().getRogRandomInscription(kOffer, std::min(pool, kLastInscriptionPool));
  std::erase_if(run.list1, [&](int32_t id) { return contains(held, id); });
  run.itemTaken = run.list1.empty() && run.list2.empty();
}

RogInfo& rogOf(GameWorld& world) {
  RogInfo& run = renewed(world, world.role().rog);
  if (run.levelId == 0) arrive(run);
  if (!rog().getRogLevel(run.levelId)) run.levelId = rog().randRogId(run.floor);
  return run;
}

int32_t picksOf(const RogInfo& run) {
  return std::min<int32_t>(run.cards.empty() ? kFirstPicks : 1, std::ssize(run.list1));
}

/// The client learns of the payment as a negative gain.
void payFestivalMoney(GameWorld& world, int32_t price, RogRewardReply& reply) {
  if (!pay(world.role().festivalMoney[0].count, price)) refuse("E_FESTIVAL_MONEY0_NOT_ENOUGH"_code);
  reply.rewards.festivalMoney = {{0, -price}};
}

void getRog(GameWorld& world, const MessageRogGet&, MessageReturnRogGet& reply) {
  reply.info = rogOf(world);
}

void resetRog(GameWorld& world, const MessageRogReset&, MessageReturnRogReset& reply) {
  RogInfo& run = rogOf(world);
  if (run.floor == 0 && run.cards.empty() && run.runState != kRunOver)
    refuse("E_CAMPAIGN_NONEED_RESET"_code);
  resetRun(run, common().RogMaxReset);
  run.cards.clear();
  for (Deck& deck : run.decks) deck.reset();
  reply.info = rogOf(world);
}

void refreshRog(GameWorld& world, const MessageRogRefresh&, MessageReturnRogRefresh& reply) {
  RogInfo& run = rogOf(world);
  payRefresh(world, run, common().RogMaxRefresh, common().RogRefreshMoney);
  run.levelId = drawAnew(run.levelId, [&] { return rog().randRogId(run.floor); });
  reply.info = run;
}

/// Resumes a run that is over, from the floor where it ended.
void restartRog(GameWorld& world, const MessageRogRestart&, MessageReturnRogRestart& reply) {
  RogInfo& run = rogOf(world);
  if (run.restartCount >= common().RogMaxRestart) refuse("E_ROG_RESTART_ERROR"_code);
  if (run.runState != kRunOver) refuse("E_CAMPAIGN_NONEED_RESET"_code);
  payFestivalMoney(world, common().RogRestartMoney, reply);
  ++run.restartCount;
  run.runState = 0;
  reply.info = run;
}

void payRogEvent(GameWorld& world, const MessageRogEventPay&, MessageReturnRogEventPay& reply) {
  RogInfo& run = rogOf(world);
  if (!needsEventPay(run)) refuse("E_LEVEL_ERROR"_code);
  payFestivalMoney(world, common().RogEventMoney, reply);
  run.eventPaid = common().RogEventMoney;
  reply.info = run;
}

void offerCards(GameWorld& world, const MessageRogGetCard&, MessageReturnRogGetCard& reply) {
  const RogInfo& run = rogOf(world);
  if (run.itemTaken || !isCardFloor(run)) refuse("E_LEVEL_ERROR"_code);
  reply = {run.list1, picksOf(run)};
}

void selectCards(GameWorld& world, const MessageRogSelectCard& request,
                 MessageReturnRogSelectCard& reply) {
  RogInfo& run = rogOf(world);
  if (run.itemTaken || !isCardFloor(run)) refuse("E_LEVEL_ERROR"_code);
  for (const int32_t id : run.list1)
    if (contains(request.cards, id)) reply.picked.push_back(lentCard(run, id));
  if (reply.picked.size() != request.cards.size() || std::ssize(reply.picked) != picksOf(run))
    refuse("E_CARD_INFO_ERROR"_code);
  run.cards.insert(run.cards.end(), reply.picked.begin(), reply.picked.end());
  run.itemTaken = 1;
  reply.cards = run.cards;
}

void offerInscriptions(GameWorld& world, const MessageRogGetInscription&,
                       MessageReturnRogGetInscription& reply) {
  const RogInfo& run = rogOf(world);
  if (run.itemTaken || isCardFloor(run)) refuse("E_LEVEL_ERROR"_code);
  reply.inscriptions = run.list2;
}

void bless(GameWorld& world, const MessageRogBless& request, MessageReturnRogBless& reply) {
  RogInfo& run = rogOf(world);
  if (run.itemTaken || isCardFloor(run)) refuse("E_LEVEL_ERROR"_code);
  if (request.card != 0) {
    Card* card = findBy(run.cards, &Card::id, request.card);
    if (!card) refuse("E_CARD_NOT_EXIST"_code);
    if (!contains(run.list2, request.inscription)) refuse("E_INSCRIPTION_NOT_EXIST"_code);
    if (tables().getBlessConflict(card->id, card->stars, card->rune, request.inscription))
      refuse("E_INSCRIPTION_CONFLICT"_code);
    *card = lentCard(run, card->id, request.inscription);
  }
  run.itemTaken = 1;
  reply.cards = run.cards;
}

void updateRogDeck(GameWorld& world, const MessageRogUpdateDeck& request) {
  RogInfo& run = rogOf(world);
  if (request.index < 0 || request.index >= rogDeckCount(world.role()) ||
      !isSound(request.deck, kAllSlots))
    refuse("E_UPDATE_DECK_ERROR"_code);
  int32_t cost = 0;
  for (const int64_t id : request.deck.cards) {
    if (id == 0) continue;
    const Card* card = findBy(run.cards, &Card::id, id);
    if (!card) refuse("E_UPDATE_DECK_ERROR"_code);
    cost += card->getCost();
  }
  if (cost > RogManager::getRogPlayerCost(run.floor)) refuse("E_UPDATE_DECK_COST_ERROR"_code);
  run.decks[request.index] = request.deck;
  run.currentDeck = request.index;
}

void startRog(GameWorld& world, const MessageRogStart& request, MessageReturnRogStart& reply) {
  const RogInfo& run = world.role().rog;
  const RogLevel* level = rog().getRogLevel(run.levelId);
  checkOnwards(world, rog(), run.runState, level);
  if (needsEventPay(run)) refuse("E_LEVEL_UNLOCK"_code);
  beginFloor(world, request, reply, *level, level->id, common().RogEnemyHP);
}

void endRog(GameWorld& world, const MessageRogEnd& request, MessageReturnRogEnd& reply) {
  const Fought fought = finishBattle(world, request, {request.level});
  RogInfo& run = world.role().rog;
  GeneralRewards rewards;
  if (fought.won) {
    rewards = climb(rog(), *rog().getRogLevel(request.level), run);
    arrive(run);
  } else {
    run.runState = kRunOver;
  }
  reply.info = run;
  reply.rewards = grant(world, rewards);
}

const Answers kAnswers{answer<startTower>,        answer<endTower>,     answer<clearOne>,
                       answer<clearMany>,         answer<resetTower>,   answer<getSmash>,
                       answer<resetSmash>,        answer<refreshSmash>, answer<exploreSmash>,
                       answer<startSmash>,        answer<endSmash>,     answer<getRog>,
                       answer<resetRog>,          answer<refreshRog>,   answer<restartRog>,
                       answer<payRogEvent>,       answer<offerCards>,   answer<selectCards>,
                       answer<offerInscriptions>, answer<bless>,        answer<updateRogDeck>,
                       answer<startRog>,          answer<endRog>};

}  // namespace

}  // namespace kelvara
