#include "tests/screens/battle/Battles.h"

#include "screens/battle/BattleShow.h"

namespace kelvara {

namespace {

constexpr Point kBetweenButtons{320, 8};
constexpr float kLongestBattle = 1200;  // seconds

RetainRef<BattleShow> showOf(Game& game) {
  const auto shows = game.all<BattleShow>();
  return shows.empty() ? nullptr : shows.front();
}

bool tapIfShown(Game& game, const char* key) { return game.stage.tap(str(key)); }

}  // namespace

bool tapUntil(Game& game, const std::function<bool()>& condition, float seconds) {
  constexpr float kPause = 0.4f;
  for (; !game.runUntil(condition, kPause); seconds -= kPause) {
    if (seconds < 0) return false;
    game.stage.tap(kBetweenButtons);
  }
  return true;
}

void awaitBattle(Game& game) {
  game.settle();
  const RetainRef<BattleShow> show = showOf(game);
  ASSERT_TRUE(show && show->engine())
      << "no battle has started; the screen shows " << testing::PrintToString(game.texts());
  ASSERT_TRUE(tapUntil(game, [&] { return show->hasBegun(); }));
}

void playBattle(Game& game) {
  ASSERT_NO_FATAL_FAILURE(awaitBattle(game));
  const RetainRef<BattleShow> show = showOf(game);
  tapIfShown(game, "AUTO_BATTLE");
  game.player->battle.speedSetting = 4;
  const size_t requests = game.server.received().size();
  const auto isOver = [&] { return !show->isOnStage() || show->hasEnded(); };
  ASSERT_TRUE(tapUntil(game, isOver, kLongestBattle));
  if (game.player->replays.replayMode == ReplayMode::Live)
    game.runUntil([&] { return game.server.received().size() > requests; }, 5);
  game.settle();
}

void skipBattle(Game& game) {
  ASSERT_NO_FATAL_FAILURE(awaitBattle(game));
  tapIfShown(game, "AUTO_BATTLE");
  game.tap(str("SKIP_BATTLE"));
}

void giveUpBattle(Game& game) {
  ASSERT_NO_FATAL_FAILURE(awaitBattle(game));
  tapIfShown(game, "AUTO_BATTLE");
  game.tap(str("GIVEUP_BATTLE"));
  game.confirm(str("E_BATTLE_GIVE_UP_CONFIRM"));
}

void leaveBattle(Game& game) {
  const auto isLeaving = [&] {
    return game.layer() != LayerId::Battle || game.scene().isSwitching();
  };
  ASSERT_TRUE(tapUntil(game, isLeaving)) << testing::PrintToString(game.texts());
  game.settle();
}

void finishBattle(Game& game) {
  ASSERT_NO_FATAL_FAILURE(awaitBattle(game));
  tapIfShown(game, "AUTO_BATTLE");
  if (game.player->isTutorialFinished() && game.shows(str("SKIP_BATTLE")))
    skipBattle(game);
  else
    playBattle(game);
  leaveBattle(game);
}

}  // namespace kelvara
