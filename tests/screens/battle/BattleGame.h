#pragma once

#include "screens/battle/BattleShow.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {

/// The game with its real screens. Only the first is empty, since it would log in again.
struct BattleGame : Game {
  explicit BattleGame(Player who = Veteran, Stage::Pictures pictures = Stage::Without)
      : Game(who, pictures) {
    static const std::vector<ScreenRow> kRows = [] {
      std::vector<ScreenRow> rows(gameScreens().begin(), gameScreens().end());
      rows.front().create = screen<ScreenLayer>;
      return rows;
    }();
    stage.director().runScene(LoginScene::createScene(kRows, gameFrames()));
    stage.frame();
    settle();
  }

  const BattleShow& show() { return *all<BattleShow>().at(0); }
};

}  // namespace kelvara
