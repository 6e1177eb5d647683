#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <functional>
#include <string>
#include <vector>

#include "battle/BattleLogic.h"
#include "model/BattleReplay.h"

namespace kelvara {

/// A battle as a file describes it: a stored replay, and what only its start would know.
struct BattleSetup : BattleReplay {
  struct Boss {
    int32_t position = -1, hp = -1, cardHp = -1;
    static bool json(auto& self, auto& io) {
      return io("position", self.position, "hp", self.hp, "cardhp", self.cardHp);
    }
  };

  std::string build = "normal";  // or "defence", "expedition"
  Boss boss;
  int32_t maxTurn = -1;  // the engine's own when it is below 0
  bool live = false;     // the local side fires its strategy by its own rules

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

  explicit BattleRun(Listener listener)
      : events_([this, listener = std::move(listener)](const GameEvent& event) {
          listener(*this, event);
        }) {}

  void start(const BattleSetup& setup) {
    const auto &down = setup.playerInfoDown, &up = setup.playerInfoUp;
    if (setup.build == "defence") {
      logic.initPlayersDef(down.cards, up.cards);
    } else if (setup.build == "expedition") {
      logic.initPlayersExpedition(down.cards, up.cards);
    } else {
      logic.initPlayers(down.cards, up.cards, setup.boss.position, setup.boss.hp,
                        setup.boss.cardHp);
    }
    logic.setMaxTurn(setup.maxTurn);
    logic.initPlayerInfos(&down, &up);
    logic.setCardBattleRandInfo(setup.randInfo);
    logic.setCardBattleSpecialInfo(setup.specialInfo);
    if (!setup.live) logic.getPlayerDown()->setStrategyCommand(setup.turnsOfStrategy);
    logic.start();
  }

  /// True when the battle is over.
  bool step() {
    ++steps;
    const auto& strategy = logic.getPlayerDown()->strategy;
    const bool ready = strategy && strategy->getCD() == 0;
    const bool over = logic.execTurn();
    if (ready && strategy->getCD() < 0) strategyTurns.push_back(logic.getCurrentTurn());
    return over;
  }
  void finish() {
    while (steps < kMostSteps && !step()) {
    }
  }

 private:
  GameEventManager events_;

 public:
  BattleLogic logic{events_};
  int32_t steps = 0;
  std::vector<int32_t> strategyTurns;  // on which the local side fired its strategy
};

/// "side:id:uid:state:position:attack:hp", the attack without the bonus of the turn.
inline std::string cardText(const BattleCard* card) {
  if (!card) return "null";
  return fmt::format("\"{}:{}:{}:{}:{}:{}:{}\"", card->owner->isPlayerDown() ? 'd' : 'u', card->id,
                     card->uid, static_cast<int>(card->state), card->position,
                     card->getAttackWithoutBonus(), card->getHP());
}

inline std::string eventLine(const BattleRun& run, const GameEvent& event) {
  std::vector<std::string> targets;
  for (const BattleCard* card : event.cards) targets.push_back(cardText(card));
  const char* player = !event.player                  ? "null"
                       : event.player->isPlayerDown() ? "\"down\""
                                                      : "\"up\"";
  return fmt::format(
      R"({{"step":{},"turn":{},"type":{},"card":{},"targets":[{}],"player":{},"value":{}}})",
      run.steps, run.logic.getCurrentTurn(), event.type, cardText(event.card),
      fmt::join(targets, ","), player, event.value);
}

inline std::string endLine(const BattleRun& run) {
  const BattleLogic& logic = run.logic;
  return fmt::format(R"({{"end":{},"steps":{},"turn":{},"downwin":{},"condition":{},"timeover":{},)"
                     R"("playerdied":{},"downhp":{},"uphp":{},"rolls":{},"strategyturns":[{}]}})",
                     logic.isBattleEnd(), run.steps, logic.getCurrentTurn(),
                     logic.isPlayerDownWin(), logic.isPlayerConditionSuccess(), logic.isTimeOver(),
                     logic.isPlayerDied(), logic.getPlayerDown()->getPlayerHP(),
                     logic.getPlayerUp()->getPlayerHP(), logic.getRollsDrawn(),
                     fmt::join(run.strategyTurns, ","));
}

}  // namespace kelvara
