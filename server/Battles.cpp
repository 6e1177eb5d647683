#include "server/Battles.h"

#include "base/Random.h"
#include "battle/BattleCard.h"

namespace kelvara {

namespace {

int32_t hpLeft(const BattleCard& card) {
  return card.state == BattleCard::Dead ? 0 : std::max(card.getHP(), 0);
}

void noteDamage(Fought& fought, const BattleLogic& battle) {
  const BossFight& boss = fought.replay.boss;
  const int32_t bossHp = std::min(boss.hp, boss.cardHp);  // the boss may start wounded
  for (const BattleCard* card : battle.getPlayerUp()->ownCards)
    if (card->boss) fought.bossDamage = std::max(bossHp - hpLeft(*card), 0);
  for (Card record : fought.player().cards)
    for (const BattleCard* card : battle.getPlayerDown()->ownCards)
      if (card->uid == record.uid && card->id == record.id) {
        record.hp = std::min(record.hp, static_cast<float>(hpLeft(*card)));
        fought.cardsLeft.push_back(record);
      }
}

}  // namespace

BattlePlayerInfo sideOf(const LevelEnemy& enemy, int32_t usualTurn) {
  BattlePlayerInfo side{.name = enemy.name,
                        .level = enemy.level,
                        .icon = enemy.icon,
                        .hp = enemy.HP,
                        .strategyStartTurn = enemy.AI > 0 ? enemy.AI : usualTurn,
                        .strategy = {.id = enemy.StrategyID, .level = enemy.StrategyLevel}};
  for (CardLevelInfo card : enemy.battle.cards) {
    card.getCard(util::random_int(0, INT32_MAX));
    side.cards.push_back(makeCard(card.id, card.level, card.star, card.ins));
  }
  return side;
}

std::vector<Card> currentCards(GameWorld& world) {
  const Role& role = world.role();
  return localSide(role, deckAt(role.decks.decks, role.decks.current)).cards;
}

void keepBattle(GameWorld& world, int32_t startId, BattleKey key, const BattleReplay& plan) {
  world.state<RunningBattle>() = {startId, std::move(key), plan};
}

Fought checkBattle(GameWorld& world, int32_t startId, const BattleKey& key,
                   const BattleOutcome& outcome) {
  // Even a false result ends the battle, so nobody can try results until one passes.
  const RunningBattle running = std::exchange(world.state<RunningBattle>(), {});
  const BattleReplay& plan = running.plan;
  if (running.startId != startId || running.key != key ||
      outcome.rolls.rolls != plan.randInfo.rolls)
    refuse("E_BATTLE_VALID_FAIL"_code);

  Fought fought{.replay = plan};
  fought.replay.time = world.now();
  fought.replay.turnsOfStrategy = outcome.strategyTurns;
  markNeverCast(fought.replay.turnsOfStrategy);
  if (outcome.result == BattleOutcome::GivenUp) return fought;

  GameEventManager unheard;  // the process's own belongs to the battle screen
  BattleLogic battle(unheard);
  startEngine(battle, plan);
  battle.getPlayerDown()->setStrategyCommand(outcome.strategyTurns);
  runToEnd(battle);
  if (resultOf(battle) != outcome.result) refuse("E_BATTLE_RESULT_VALID_FAIL"_code);
  fought.won = outcome.result == BattleOutcome::Won;
  noteDamage(fought, battle);
  return fought;
}

GeneralRewards rewardsOf(const LevelDifficulty& level, bool isFirstVictory) {
  GeneralRewards rewards = level.reward;
  if (isFirstVictory) addRewards(rewards, level.firstReward);
  return rewards;
}

}  // namespace kelvara
