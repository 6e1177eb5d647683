#pragma once

#include <cstdint>
#include <vector>

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"
#include "model/Role.h"
#include "net/messages/BattleMessages.h"

// How the reply to a start request leads to the outcome in the end request. Device and server
// compute the same battle, so both take these steps:
//
//   BattleLogic battle;
//   startEngine(battle, planBattle(request, reply, role));
//   runToEnd(battle);
//   resultOf(battle);

namespace kelvara {

/// Under the rules, some battles would never end. After this many steps they are lost on time.
constexpr int32_t kMostBattleSteps = 200'000;

/// Everything needed to set up an engine.
struct BattlePlan {
  enum Build { Normal, Defence, Expedition };

  BattleReplay inputs;  // the local side casts only on `turnsOfStrategy`, unless that is empty
  Build build = Normal;
};

/// The player with one of their decks, as a side of a battle. Empty slots and what is no longer
/// owned are left out.
BattlePlayerInfo localSide(const Role& role, const Deck& deck);

/// The current deck against the opponent, as in most kinds of battle.
BattlePlan planBattle(const BattleSetup& setup, const Role& role);

/// The battle that a start and its reply describe. The reply must already be applied to `role`.
template <class Start>
BattlePlan planBattle(const Start&, const typename Start::Reply& reply, const Role& role) {
  BattlePlan plan = planBattle(reply.setup, role);
  if constexpr (requires { reply.special; }) plan.inputs.specialInfo = reply.special;
  return plan;
}
// The kinds of battle with rules of their own.
BattlePlan planBattle(const MessageCompeteStart&, const MessageReturnCompeteStart&, const Role&);
BattlePlan planBattle(const MessageEntireCompeteStart&, const MessageReturnEntireCompeteStart&,
                      const Role&);
BattlePlan planBattle(const MessageBossStart&, const MessageReturnBossStart&, const Role&);
BattlePlan planBattle(const MessageGuildBossStart&, const MessageReturnGuildBossStart&,
                      const Role&);
BattlePlan planBattle(const MessageGuildInstanceStart&, const MessageReturnGuildInstanceStart&,
                      const Role&);
BattlePlan planBattle(const MessageExpeditionStart&, const MessageReturnExpeditionStart&,
                      const Role&);
BattlePlan planBattle(const MessageRogStart&, const MessageReturnRogStart&, const Role&);

/// Sets a new engine up and starts it.
void startEngine(BattleLogic& battle, const BattlePlan& plan);
/// Computes the rest of a battle that has made `stepsMade` steps.
void runToEnd(BattleLogic& battle, int32_t stepsMade = 0);
BattleOutcome::Result resultOf(const BattleLogic& battle);
/// Gives an empty list a turn that is never reached: empty, it would mean "as soon as possible".
void markNeverCast(std::vector<int32_t>& strategyTurns);

}  // namespace kelvara
