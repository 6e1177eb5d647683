#pragma once

#include "net/BattleRules.h"
#include "server/GameServer.h"

// What a device does, without screens and without HTTP.

namespace kelvara {

/// The result code and the reply. Unlike a request through HTTP, a refused one isn't undone.
template <class Request>
std::pair<int32_t, typename Request::Reply> askDirectly(GameServer& server,
                                                        const Request& request) {
  SocketPackage out;
  create(request, out);
  SocketPackageIn in(std::string(out.bytes()), true);
  try {
    SocketPackageIn package(server.with(
        [&](GameWorld& world) { return Answers::find(Request::typeId)->run(world, in); }));
    int32_t reserved = 0, code = 0;
    typename Request::Reply reply;
    FieldReader{package}(reserved, code, reply);
    return {code, reply};
  } catch (const Refusal& refusal) {
    return {refusal.result, {}};
  }
}

inline BattleOutcome playOut(const BattleReplay& plan) {
  BattleLogic battle;
  startEngine(battle, plan);
  runToEnd(battle);
  return {resultOf(battle), plan.randInfo, battle.getPlayerDown()->strategyUseTurns};
}

}  // namespace kelvara
