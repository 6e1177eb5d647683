#include "net/BattleRules.h"

#include "base/Lookup.h"
#include "base/Truncate.h"
#include "config/BossConfig.h"
#include "config/ExpeditionManager.h"
#include "config/SmashRog.h"
#include "config/StageConfig.h"
#include "config/Tables.h"

namespace kelvara {

namespace {

// The kinds of arena in which only the cards decide: nobody wears down that much HP.
constexpr int32_t kArenaOfCards = 1, kArenaOfCardsHp = 999'999;
constexpr int32_t kEntireOfCards = 8, kEntireOfCardsHp = 9'999'999;

constexpr float kDefenderHp = 1.2f;

BattlePlan planOf(const BattlePlayerInfo& local, const BattleSetup& setup,
                  const BattleSpecialInfo& special = {}) {
  BattlePlan plan;
  plan.inputs.saveReplayInfo(local, setup.opponent, setup.rolls, special);
  return plan;
}

BattlePlan planAgainstBoss(const BattleSetup& setup, const Role& role, const BossFight& boss) {
  BattlePlan plan = planBattle(setup, role);
  plan.inputs.boss = boss;
  return plan;
}

}  // namespace

BattlePlayerInfo localSide(const Role& role, const Deck& deck) {
  return {.name = role.base.name,
          .level = role.base.level,
          .icon = role.base.headIcon,
          .hp = role.base.hp,
          .strategyStartTurn = deck.strategyStartTurn,
          .strategy = valueOr(findIn(role.strategies, deck.strategy)),
          .cards = heldCards(role, deck.cards)};
}

BattlePlan planBattle(const BattleSetup& setup, const Role& role) {
  return planOf(localSide(role, deckAt(role.decks.decks, role.decks.current)), setup);
}

BattlePlan planBattle(const MessageCompeteStart&, const MessageReturnCompeteStart& reply,
                      const Role& role) {
  BattlePlan plan = planBattle(reply.setup, role);
  plan.build = BattlePlan::Defence;
  int32_t& upHp = plan.inputs.playerInfoUp.hp;
  if (reply.adjustment == kArenaOfCards)
    plan.inputs.playerInfoDown.hp = upHp = kArenaOfCardsHp;
  else
    upHp = trunc32(static_cast<float>(upHp) * kDefenderHp);
  return plan;
}

BattlePlan planBattle(const MessageEntireCompeteStart&,
                      const MessageReturnEntireCompeteStart& reply, const Role& role) {
  BattlePlan plan = planBattle(reply.setup, role);
  int32_t& upHp = plan.inputs.playerInfoUp.hp;
  if (reply.mode == kEntireOfCards)
    plan.inputs.playerInfoDown.hp = upHp = kEntireOfCardsHp;
  else
    upHp = trunc32(static_cast<float>(common().EntireHP * upHp) / 100);
  return plan;
}

BattlePlan planBattle(const MessageBossStart&, const MessageReturnBossStart& reply,
                      const Role& role) {
  BossShowInfo boss;
  if (const auto& config = BossConfigManager::instance().config)
    BossShowInfoManager::instance().getBossShowInfo(config->getNowBoss().bossid, boss);
  return planAgainstBoss(reply.setup, role,
                         {reply.bossIndex, reply.bossHp, reply.bossHp, boss.limitTurn});
}

BattlePlan planBattle(const MessageGuildBossStart&, const MessageReturnGuildBossStart& reply,
                      const Role& role) {
  BossShowInfo boss;
  if (const auto& config = GuildBossConfigManager::instance().config)
    BossShowInfoManager::instance().getGuildBossShowInfo(config->getNowBoss().bossid, boss);
  return planAgainstBoss(reply.setup, role,
                         {reply.bossIndex, reply.boss.hp, reply.boss.maxHp, boss.limitTurn});
}

BattlePlan planBattle(const MessageGuildInstanceStart& request,
                      const MessageReturnGuildInstanceStart& reply, const Role& role) {
  const auto* stage = GuildInstanceConfig::instance().getInstanceById(request.stage);
  return planAgainstBoss(
      reply.setup, role,
      {reply.bossIndex, reply.bossHp, reply.bossCardHp, stage ? stage->limitTurn : 0});
}

BattlePlan planBattle(const MessageExpeditionStart&, const MessageReturnExpeditionStart& reply,
                      const Role& role) {
  const int32_t battlefield = ExpeditionManager::instance().getLevelBattleFieldId(reply.level);
  BattlePlayerInfo local = localSide(role, deckAt(role.expedition.decks, battlefield));
  role.expedition.processPlayerCard(local.cards);
  BattlePlan plan = planOf(local, reply.setup, reply.special);
  plan.build = BattlePlan::Expedition;
  return plan;
}

BattlePlan planBattle(const MessageRogStart&, const MessageReturnRogStart& reply,
                      const Role& role) {
  const RogInfo& rog = role.rog;
  return planOf({.name = role.base.name,
                 .level = RogManager::getRogPlayerLevel(rog.floor),
                 .icon = role.base.headIcon,
                 .hp = RogManager::getRogPlayerHP(rog.floor),
                 .strategyStartTurn = rog.getPlayerCurrentStrategyStartTurn(),
                 .strategy = rog.getPlayerCurrentStrategyInfo(),
                 .cards = rog.getPlayerCurrentDeckInfo()},
                reply.setup, reply.special);
}

void startEngine(BattleLogic& battle, const BattlePlan& plan) {
  const BattleReplay& inputs = plan.inputs;
  const BattlePlayerInfo &down = inputs.playerInfoDown, &up = inputs.playerInfoUp;
  const BossFight& boss = inputs.boss;
  switch (plan.build) {
    case BattlePlan::Normal:
      battle.initPlayers(down.cards, up.cards, boss.position, boss.hp, boss.cardHp);
      break;
    case BattlePlan::Defence:
      battle.initPlayersDef(down.cards, up.cards);
      break;
    case BattlePlan::Expedition:
      battle.initPlayersExpedition(down.cards, up.cards);
      break;
  }
  if (boss.limitTurn >= 1) battle.setMaxTurn(2 * boss.limitTurn);
  battle.initPlayerInfos(&down, &up);
  battle.setCardBattleRandInfo(inputs.randInfo);
  battle.setCardBattleSpecialInfo(inputs.specialInfo);
  if (!inputs.turnsOfStrategy.empty())
    battle.getPlayerDown()->setStrategyCommand(inputs.turnsOfStrategy);
  battle.start();
}

void runToEnd(BattleLogic& battle, int32_t stepsMade) {
  for (; !battle.isBattleEnd() && stepsMade < kMostBattleSteps; ++stepsMade) battle.execTurn();
}

BattleOutcome::Result resultOf(const BattleLogic& battle) {
  if (!battle.isPlayerDownWin()) return BattleOutcome::Lost;
  return battle.isPlayerConditionSuccess() ? BattleOutcome::Won
                                           : BattleOutcome::WonWithFailedCondition;
}

void markNeverCast(std::vector<int32_t>& strategyTurns) {
  constexpr int32_t kNever = 99'999;
  if (strategyTurns.empty()) strategyTurns.push_back(kNever);
}

}  // namespace kelvara
