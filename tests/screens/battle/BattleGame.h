#pragma once

#include "screens/battle/BattleShow.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {

/// A game in which all screens but the battle's are empty: what they would ask the server on the
/// way back is not the battle's doing.
struct BattleGame : Game {
  explicit BattleGame(Player who = Veteran, Stage::Pictures pictures = Stage::Without)
      : Game(who, pictures) {
    static const std::vector<ScreenRow> kRows = [] {
      std::vector<ScreenRow> rows(gameScreens().begin(), gameScreens().end());
      for (ScreenRow& row : rows)
        if (row.id != LayerId::Battle) row.create = screen<ScreenLayer>;
      return rows;
    }();
    stage.director().runScene(LoginScene::createScene(kRows, {}));
    stage.frame();
    settle();
  }

  const BattleShow& show() { return *all<BattleShow>().at(0); }
};

}  // namespace kelvara
