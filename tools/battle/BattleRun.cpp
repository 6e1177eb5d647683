#include "tools/battle/BattleRun.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace kelvara {
namespace {

/// "side:id:uid:state:position:attack:hp", the attack without the bonus of the turn.
std::string cardText(const BattleCard* card) {
  if (!card) return "null";
  return fmt::format("\"{}:{}:{}:{}:{}:{}:{}\"", card->owner->isPlayerDown() ? 'd' : 'u', card->id,
                     card->uid, static_cast<int>(card->state), card->position,
                     card->getAttackWithoutBonus(), card->getHP());
}

}  // namespace

BattleRun::BattleRun(Listener listener)
    : events_([this, listener = std::move(listener)](const GameEvent& event) {
        listener(*this, event);
      }) {}

void BattleRun::start(BattleInputs setup) {
  if (setup.build == "expedition") setup.battleType = BattleType::Expedition;
  if (setup.build == "defence") setup.boss.position = -1;
  if (setup.live)
    setup.turnsOfStrategy.clear();
  else
    markNeverCast(setup.turnsOfStrategy);
  startEngine(logic, setup);
  logic.setMaxTurn(setup.maxTurn);  // ignored when below 0
}

bool BattleRun::step() {
  ++steps;
  const auto& strategy = logic.getPlayerDown()->strategy;
  const bool ready = strategy && strategy->getCD() == 0;
  const bool over = logic.execTurn();
  if (ready && strategy->getCD() < 0) strategyTurns.push_back(logic.getCurrentTurn());
  return over;
}

void BattleRun::finish() {
  while (steps < kMostBattleSteps && !step()) {
  }
}

std::string eventLine(const BattleRun& run, const GameEvent& event) {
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

std::string endLine(const BattleRun& run) {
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
