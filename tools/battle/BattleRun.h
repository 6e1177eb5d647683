#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"

namespace kelvara {

/// A battle as a set-up file describes it: a stored replay, and what replays leave out.
struct BattleInputs : BattleReplay {
  std::string build = "normal";  // or "defence", which ignores a boss, or "expedition"
  int32_t maxTurn = -1;          // below 0, the boss's own or the default
  bool live = false;             // fire the local strategy by the rules, not on the stored turns

  static bool json(auto& self, auto& io) {
    return BattleReplay::json(self, io) && io("build"_kept, self.build, "boss"_kept, self.boss,
                                              "maxturn"_kept, self.maxTurn, "live"_kept, self.live);
  }
};

/// Plays one battle to its end and hands on each event as it comes.
class BattleRun {
 public:
  using Listener = std::function<void(const BattleRun&, const GameEvent&)>;

  explicit BattleRun(Listener listener);

  void start(BattleInputs setup);
  /// True when the battle is over.
  bool step();
  void finish();

 private:
  GameEventManager events_;  // declared before `logic`, which posts to it

 public:
  BattleLogic logic{events_};
  int32_t steps = 0;
  std::vector<int32_t> strategyTurns;  // on which the local side fired its strategy
};

/// An event, and the outcome, as a line of JSON.
std::string eventLine(const BattleRun& run, const GameEvent& event);
std::string endLine(const BattleRun& run);

}  // namespace kelvara
