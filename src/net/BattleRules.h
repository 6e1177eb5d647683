#pragma once

#include <cstdint>
#include <vector>

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"
#include "model/Role.h"
#include "net/messages/BattleMessages.h"

// From the reply to a start to the outcome that the end reports. Device and server compute the
// same battle, so both take these steps:
//
//   BattleLogic battle;
//   startEngine(battle, planBattle(request, reply, role));
//   runToEnd(battle);
//   resultOf(battle);

namespace kelvara {

/// Some battles never end by the rules. After this many steps they are lost on time.
constexpr int32_t kMostBattleSteps = 200'000;

/// Everything that an engine is set up from.
struct BattlePlan {
  enum Build { Normal, Defence, Expedition };

  BattleReplay inputs;  // if it has strategy turns, the local side fires only on those
  Build build = Normal;
};

/// The player with one of the player's decks, as a side of a battle. Empty slots and what is no
/// longer owned are left out.
BattlePlayerInfo localSide(const Role& role, const Deck& deck);

/// The current deck against the opponent, as most kinds of battle have it.
BattlePlan planBattle(const BattleSetup& setup, const Role& role);

/// The battle that a start and its reply describe. `role` must already have what the reply brings.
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
/// Adds a turn that never comes to an empty list, which replays take for "as soon as possible".
void markNeverCast(std::vector<int32_t>& strategyTurns);

}  // namespace kelvara
