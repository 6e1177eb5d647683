#pragma once

#include <vector>

#include "config/LevelDifficulty.h"
#include "net/BattleRules.h"
#include "server/Answers.h"

// What the battles of all modes share. The answer to a start checks it, takes the price and ends in
//
//   beginBattle(world, request, reply, sideOf(*floor), {floor->Floor});
//
// The answer to an end computes the battle again before it gives anything:
//
//   const Fought fought = finishBattle(world, request, {request.level});

namespace kelvara {

/// The numbers that identify a battle at its start and end, such as a level and its difficulty.
using BattleKey = std::vector<int32_t>;

/// The one battle that may be ended.
struct RunningBattle {
  static constexpr const char* kName = "battle";
  int32_t startId = 0;  // 0: none is running
  BattleKey key;
  BattleReplay plan;

  static bool fields(auto& self, auto& io) {
    auto& boss = self.plan.boss;
    return io(self.startId, self.key, self.plan, self.plan.battleType, boss.position, boss.hp,
              boss.cardHp, boss.limitTurn);
  }
};

/// A battle as it went in the server's own engine.
struct Fought {
  bool won = false;  // with all its conditions
  int32_t bossDamage = 0;
  std::vector<Card> cardsLeft{};  // the player's, with the HP that each has left
  BattleReplay replay{};

  const BattlePlayerInfo& player() const { return replay.playerInfoDown; }
  const BattlePlayerInfo& opponent() const { return replay.playerInfoUp; }
};

/// The side of an enemy from the tables, with its random cards drawn. Its strategy starts on
/// `usualTurn` unless the enemy names a turn.
BattlePlayerInfo sideOf(const LevelEnemy& enemy, int32_t usualTurn = 0);
/// The cards of the deck that the player has chosen.
std::vector<Card> currentCards(GameWorld& world);

/// Makes this the one battle that may be ended; an earlier one is forgotten.
void keepBattle(GameWorld& world, int32_t startId, BattleKey key, const BattleReplay& plan);
Fought checkBattle(GameWorld& world, int32_t startId, const BattleKey& key,
                   const BattleOutcome& outcome);

/// Completes an otherwise filled reply with the opponent, new rolls and the energy that the player
/// has left, and keeps the battle for its end.
template <class Start>
void beginBattle(GameWorld& world, const Start& request, typename Start::Reply& reply,
                 BattlePlayerInfo opponent, BattleKey key = {}) {
  constexpr int32_t kRolls = 200;
  reply.setup.opponent = std::move(opponent);
  reply.setup.rolls.makeRandomValue(kRolls);
  if constexpr (requires { reply.ap; }) {
    reply.ap = world.base().ap;
    reply.apTime = world.base().apTime;
  }
  keepBattle(world, Start::typeId, std::move(key), planBattle(request, reply, world.role()));
}

/// Refuses an end that belongs to no running battle, and one whose result is not the engine's.
template <class End>
Fought finishBattle(GameWorld& world, const End& request, const BattleKey& key = {}) {
  // The type id of an end follows that of its start's reply.
  return checkBattle(world, End::typeId - 2, key, request.outcome);
}

/// What a victory over a level gives.
GeneralRewards rewardsOf(const LevelDifficulty& level, bool isFirstVictory);

}  // namespace kelvara
