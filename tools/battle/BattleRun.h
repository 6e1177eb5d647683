#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"

namespace kelvara {

/// A battle as a file describes it: a stored replay, and what only its start would know.
struct BattleInputs : BattleReplay {
  std::string build = "normal";  // or "defence", "expedition"
  int32_t maxTurn = -1;          // the boss's or the engine's own when below 0
  bool live = false;             // the local side fires its strategy by its own rules

  static bool json(auto& self, auto& io) {
    return BattleReplay::json(self, io) && io("build"_kept, self.build, "boss"_kept, self.boss,
                                              "maxturn"_kept, self.maxTurn, "live"_kept, self.live);
  }
};

/// Plays one battle to its end and hands on each event as it comes.
class BattleRun {
 public:
  using Listener = std::function<void(const BattleRun&, const GameEvent&)>;
  static constexpr int32_t kMostSteps = 200'000;  // some battles never end by the rules

  explicit BattleRun(Listener listener);

  void start(const BattleInputs& setup);
  /// True when the battle is over.
  bool step();
  void finish();

 private:
  GameEventManager events_;  // before the battle that posts to it

 public:
  BattleLogic logic{events_};
  int32_t steps = 0;
  std::vector<int32_t> strategyTurns;  // on which the local side fired its strategy
};

/// An event, and the outcome, as a line of JSON.
std::string eventLine(const BattleRun& run, const GameEvent& event);
std::string endLine(const BattleRun& run);

}  // namespace kelvara
