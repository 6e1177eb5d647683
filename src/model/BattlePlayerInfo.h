#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "model/Card.h"
#include "model/Items.h"

namespace kelvara {

/// One side of a battle, as the server, a level table or a replay describes it.
struct BattlePlayerInfo {
  std::string name;
  int32_t playerId = 0, level = 0, icon = 0;
  int32_t hp = 0;
  int32_t strategyStartTurn = 0;  // the round from which the strategy may be cast
  int32_t serverId = 0;
  Strategy strategy;  // none when its id is 0 or less
  std::vector<Card> cards;
  /// The points in the cross-server arena, otherwise for the server only. Not in saved replays.
  uint32_t tail = 0;

  /// The power of all cards and the strategy together.
  int32_t calcPower() const;

  static bool fields(auto& self, auto& io) {
    return io(self.name, self.icon, self.hp, self.level, self.strategy, self.cards,
              self.strategyStartTurn, self.playerId, self.serverId, self.tail);
  }
  static bool json(auto& self, auto& io) {
    return io("name", self.name, "icon", self.icon, "hp", self.hp, "level", self.level,
              "strategystartturn", self.strategyStartTurn, "playerid", self.playerId, "serverid",
              self.serverId, "strategy", self.strategy, "card", self.cards);
  }
  bool operator==(const BattlePlayerInfo&) const = default;
};

}  // namespace kelvara
