#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleRandInfo.h"
#include "model/BattleSpecialInfo.h"

namespace kelvara {

struct BattleType {
  enum Code : int32_t {
    Story,
    Campaign,
    DailyEvent,
    Weekend,
    Arena,
    Tower,
    Boss,
    BossTest,
    GuildBoss,
    GuildBossTest,
    GuildInstance,
    Expedition,
    VipStage,
    Smash,
    EntireCompete,
    Rog
  };
};

/// What defines a fight against a boss, besides the two sides.
struct BossFight {
  int32_t position = -1;  // of the boss among the opponent's cards; below 0: no boss
  int32_t hp = -1, cardHp = -1;
  int32_t limitTurn = 0;  // rounds, 1 to 90; otherwise the engine's own limit

  static bool json(auto& self, auto& io) {
    return io("position"_kept, self.position, "hp"_kept, self.hp, "cardhp"_kept, self.cardHp,
              "limitturn"_kept, self.limitTurn);
  }
  bool operator==(const BossFight&) const = default;
};

/// Everything that decides a battle, so that the engine can run it again.
struct BattleReplay {
  BattlePlayerInfo playerInfoDown, playerInfoUp;  // the local side and its opponent
  BattleRandInfo randInfo;
  BattleSpecialInfo specialInfo;
  std::vector<int32_t> turnsOfStrategy;  // on which the local side cast its strategy
  DateTime time;                         // when it was saved
  // Neither sent nor in the JSON: `BattleReplayManager` stores these separately.
  int32_t battleType = BattleType::Story;
  BossFight boss;

  /// Reads a scripted battle. False when a part is missing; the parts before it are still filled.
  bool load(std::string_view path);

  /// Records the inputs of a new battle.
  void saveReplayInfo(const BattlePlayerInfo& down, const BattlePlayerInfo& up,
                      const BattleRandInfo& rand, const BattleSpecialInfo& special = {});
  void setListTurnOfStrategyUsed(std::vector<int32_t> turns) { turnsOfStrategy = std::move(turns); }

  static bool fields(auto& self, auto& io) {
    return io(self.playerInfoDown, self.playerInfoUp, self.randInfo, self.specialInfo,
              self.turnsOfStrategy, self.time);
  }
  static bool json(auto& self, auto& io) {
    return io("playerinfodown", self.playerInfoDown, "playerinfoup", self.playerInfoUp, "randinfo",
              self.randInfo, "specialinfo", self.specialInfo, "time", self.time, "turnofstrategy",
              self.turnsOfStrategy);
  }
  bool operator==(const BattleReplay&) const = default;
};

/// A battle in the arena, as its list of records shows it.
struct BattleCompeteReplay {
  std::string name;  // of the opponent, like the next three
  int32_t opponentId = 0, icon = 0, level = 0;
  int32_t result = 0;  // 0 won, 1 lost
  DateTime time;
  BattleReplay replay;

  static bool fields(auto& self, auto& io) {
    return io(self.opponentId, self.name, self.result, self.time, self.icon, self.level,
              self.replay);
  }
  bool operator==(const BattleCompeteReplay&) const = default;
};

/// A battle in the cross-server arena.
struct BattleEntireCompeteReplay {
  std::string name;
  int32_t attackerId = 0, attackerServerId = 0, icon = 0, level = 0;
  int32_t result = 0;  // 1 when the attacker won
  int32_t defenderPoints = 0, attackerPoints = 0, defenderPoints2 = 0, attackerPoints2 = 0;
  DateTime time;
  BattleReplay replay;

  static bool fields(auto& self, auto& io) {
    return io(self.attackerId, self.attackerServerId, self.name, self.result, self.time, self.icon,
              self.level, self.defenderPoints, self.attackerPoints, self.defenderPoints2,
              self.attackerPoints2, self.replay);
  }
  bool operator==(const BattleEntireCompeteReplay&) const = default;
};

/// Keeps the player's last battle in the settings.
class BattleReplayManager : public Service<BattleReplayManager> {
 public:
  /// Returns the replay as JSON, after setting its time to now.
  std::string saveReplayToString(BattleReplay& replay) const;
  void saveReplayClient(BattleReplay& replay) const;
  /// False, with `replay` untouched, when no valid one is stored.
  bool loadReplay(BattleReplay& replay) const;
};

}  // namespace kelvara
