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

/// Some battles never end by the rules. After so many steps they are lost by time.
constexpr int32_t kMostBattleSteps = 200'000;

/// All that an engine is built from.
struct BattlePlan {
  enum Build { Normal, Defence, Expedition };

  BattleReplay inputs;  // with strategy turns the local side fires on those only
  Build build = Normal;
};

/// The player with one of the player's decks, as a side of a battle. Empty slots and what is no
/// longer owned are left out.
BattlePlayerInfo localSide(const Role& role, const Deck& deck);

/// The current deck against the opponent, as most kinds of battle have it.
BattlePlan planBattle(const BattleSetup& setup, const Role& role);

/// The battle that a start and its reply describe. `role` has taken over what the reply brings.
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
/// Computes what is left of a battle that has made `stepsMade` steps.
void runToEnd(BattleLogic& battle, int32_t stepsMade = 0);
BattleOutcome::Result resultOf(const BattleLogic& battle);
/// Gives an empty list a turn that never comes: a replay takes none for "whenever it is ready".
void markNeverCast(std::vector<int32_t>& strategyTurns);

}  // namespace kelvara
