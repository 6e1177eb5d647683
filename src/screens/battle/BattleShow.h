#pragma once

#include <bitset>
#include <cstdint>
#include <memory>
#include <optional>

#include "engine/Layer.h"
#include "screens/battle/BattleBoard.h"
#include "screens/battle/BattleControls.h"
#include "screens/battle/BattleRequests.h"
#include "screens/battle/PlayerBar.h"
#include "ui/kit/PopupSlot.h"
#include "ui/scene/UIMessage.h"

namespace kelvara {

/// As the first base of a node, it makes the engine outlive the children that point to its cards.
struct EngineKeeper {
  std::unique_ptr<BattleLogic> engine_;
};

/// One battle on the screen, from the start request to the rewards: it steps the engine at the
/// pace of the effects, and connects the board, the players' bars, the controls and the requests to
/// the server. `ClientInfoManager` says which battle it is, see ui/scene/StartBattle.h.
class BattleShow : private EngineKeeper, public Layer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  /// Null until the battle is set up: a live one waits for the server's reply.
  const BattleLogic* engine() const { return engine_.get(); }
  const BattleBoard& board() const { return *board_; }
  int32_t steps() const { return steps_; }
  bool hasBegun() const { return !holds_[Start]; }
  bool hasEnded() const { return ended_; }

 private:
  /// The reasons to pause the engine. Each is reset by the code that set it.
  enum Hold { Start, Dialogue, Detail, GiveUp, Tutorial, kHolds };

  // The beginning
  void battleStart();
  void battleReplayStart();
  void begin(const BattleReplay& plan, bool stepsUnseen);
  void processStartExtraCard();
  void setPlayers(const BattleReplay& inputs);
  void playBattleStartEffect();
  void startVsEffect();
  void endVsEffect();

  // The pace
  void exec(float dt);
  void execTutorial(float dt);
  void execStartEndEffect(float dt);
  void step();
  void updatePlayerStates();
  void onGameEventMsg(const GameEvent& event);
  void holdForTutorial(int32_t moment);

  // The player's part
  void onBtnAuto();
  void onBtnSkip();
  void onCardClicked(const BattleCard& card);
  void onStrategyClicked(const Strategy& strategy);

  // The end
  void battleEnd();
  void battleEndFinish();
  void battleSkip();
  void battleGiveup();
  void battleGiveupConfirm(MessageReturnType answer);
  void report(BattleOutcome::Result result);
  void sendReport(float);
  void storeReplay();
  void playBattleEndEffect(bool won);
  void startRewardMessage(float);
  void battleReplayEnd(float);

  /// Wraps a callback so that it does nothing once the player has left the screen.
  template <class Run>
  auto whileShown(Run run);
  void blockTouches();
  bool isLive() const { return replayMode_ == ReplayMode::Live; }
  bool isCanGiveup() const { return isLive() && kind_->has(BattleKind::GivesUp); }
  BattlePlayer& localPlayer() const { return *engine_->getPlayerDown(); }

  int32_t replayMode_ = ReplayMode::Live;
  BattleWords words_;
  const BattleKind* kind_ = nullptr;
  bool inTutorial_ = false;

  std::optional<BattleBoard> board_;
  std::optional<PlayerBar> lower_, upper_;
  std::optional<BattleControls> controls_;
  PopupSlot<Node> detail_, touchMask_, ending_;
  Elements elements_;

  std::bitset<kHolds> holds_;
  bool automatic_ = false, skipping_ = false, ended_ = false;
  float stepDelay_ = 0, startDelay_ = 0;  // seconds that are left
  int32_t steps_ = 0;

  BattleOutcome outcome_;
  SettledBattle settled_;
};

}  // namespace kelvara
