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

BattleReplay planOf(const BattlePlayerInfo& local, const BattleSetup& setup,
                    const BattleSpecialInfo& special = {}) {
  BattleReplay plan;
  plan.saveReplayInfo(local, setup.opponent, setup.rolls, special);
  return plan;
}

BattleReplay planAgainstBoss(const BattleSetup& setup, const Role& role, const BossFight& boss) {
  BattleReplay plan = planBattle(setup, role);
  plan.boss = boss;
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

BattleReplay planBattle(const BattleSetup& setup, const Role& role) {
  return planOf(localSide(role, deckAt(role.decks.decks, role.decks.current)), setup);
}

BattleReplay planBattle(const MessageCompeteStart&, const MessageReturnCompeteStart& reply,
                        const Role& role) {
  BattleReplay plan = planBattle(reply.setup, role);
  int32_t& upHp = plan.playerInfoUp.hp;
  if (reply.adjustment == kArenaOfCards)
    plan.playerInfoDown.hp = upHp = kArenaOfCardsHp;
  else
    upHp = trunc32(static_cast<float>(upHp) * kDefenderHp);
  return plan;
}

BattleReplay planBattle(const MessageEntireCompeteStart&,
                        const MessageReturnEntireCompeteStart& reply, const Role& role) {
  BattleReplay plan = planBattle(reply.setup, role);
  int32_t& upHp = plan.playerInfoUp.hp;
  if (reply.mode == kEntireOfCards)
    plan.playerInfoDown.hp = upHp = kEntireOfCardsHp;
  else
    upHp = trunc32(static_cast<float>(common().EntireHP * upHp) / 100);
  return plan;
}

BattleReplay planBattle(const MessageBossStart&, const MessageReturnBossStart& reply,
                        const Role& role) {
  BossShowInfo boss;
  if (const auto& config = BossConfigManager::instance().config)
    BossShowInfoManager::instance().getBossShowInfo(config->getNowBoss().bossid, boss);
  return planAgainstBoss(reply.setup, role,
                         {reply.bossIndex, reply.bossHp, reply.bossHp, boss.limitTurn});
}

BattleReplay planBattle(const MessageGuildBossStart&, const MessageReturnGuildBossStart& reply,
                        const Role& role) {
  BossShowInfo boss;
  if (const auto& config = GuildBossConfigManager::instance().config)
    BossShowInfoManager::instance().getGuildBossShowInfo(config->getNowBoss().bossid, boss);
  return planAgainstBoss(reply.setup, role,
                         {reply.bossIndex, reply.boss.hp, reply.boss.maxHp, boss.limitTurn});
}

BattleReplay planBattle(const MessageGuildInstanceStart& request,
                        const MessageReturnGuildInstanceStart& reply, const Role& role) {
  const auto* stage = GuildInstanceConfig::instance().getInstanceById(request.stage);
  return planAgainstBoss(
      reply.setup, role,
      {reply.bossIndex, reply.bossHp, reply.bossCardHp, stage ? stage->limitTurn : 0});
}

BattleReplay planBattle(const MessageExpeditionStart&, const MessageReturnExpeditionStart& reply,
                        const Role& role) {
  const int32_t battlefield = ExpeditionManager::instance().getLevelBattleFieldId(reply.level);
  BattlePlayerInfo local = localSide(role, deckAt(role.expedition.decks, battlefield));
  role.expedition.processPlayerCard(local.cards);
  BattleReplay plan = planOf(local, reply.setup, reply.special);
  plan.battleType = BattleType::Expedition;
  return plan;
}

BattleReplay planBattle(const MessageRogStart&, const MessageReturnRogStart& reply,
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

BattleOutcome::Result resultOf(const BattleLogic& battle) {
  if (!battle.isPlayerDownWin()) return BattleOutcome::Lost;
  return battle.isPlayerConditionSuccess() ? BattleOutcome::Won
                                           : BattleOutcome::WonWithFailedCondition;
}

}  // namespace kelvara
