#pragma once

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"
#include "model/Role.h"
#include "net/messages/BattleMessages.h"

// How the reply to a start request leads to the outcome in the end request. Device and server
// compute the same battle. The server makes the plan at the start, since the player could change
// their deck before the end:
//
//   const BattleReplay plan = planBattle(request, reply, role);
//
// Unless the player gives up, it then checks the outcome. It can take these steps for several
// players at once:
//
//   GameEventManager events;  // the default one may belong to a battle screen
//   BattleLogic battle(events);
//   startEngine(battle, plan);
//   battle.getPlayerDown()->setStrategyCommand(outcome.strategyTurns);
//   runToEnd(battle);
//   const bool isHonest = resultOf(battle) == outcome.result;

namespace kelvara {

/// The player with one of their decks, as a side of a battle. Empty slots and what is no longer
/// owned are left out.
BattlePlayerInfo localSide(const Role& role, const Deck& deck);

/// The current deck against the opponent, as in most kinds of battle.
BattleReplay planBattle(const BattleSetup& setup, const Role& role);

/// The battle that a start and its reply describe. The reply must already be applied to `role`.
template <class Start>
BattleReplay planBattle(const Start&, const typename Start::Reply& reply, const Role& role) {
  BattleReplay plan = planBattle(reply.setup, role);
  if constexpr (requires { reply.special; }) plan.specialInfo = reply.special;
  return plan;
}
// The kinds of battle with rules of their own.
BattleReplay planBattle(const MessageCompeteStart&, const MessageReturnCompeteStart&, const Role&);
BattleReplay planBattle(const MessageEntireCompeteStart&, const MessageReturnEntireCompeteStart&,
                        const Role&);
BattleReplay planBattle(const MessageBossStart&, const MessageReturnBossStart&, const Role&);
BattleReplay planBattle(const MessageGuildBossStart&, const MessageReturnGuildBossStart&,
                        const Role&);
BattleReplay planBattle(const MessageGuildInstanceStart&, const MessageReturnGuildInstanceStart&,
                        const Role&);
BattleReplay planBattle(const MessageExpeditionStart&, const MessageReturnExpeditionStart&,
                        const Role&);
BattleReplay planBattle(const MessageRogStart&, const MessageReturnRogStart&, const Role&);

BattleOutcome::Result resultOf(const BattleLogic& battle);

}  // namespace kelvara
