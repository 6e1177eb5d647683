#pragma once

#include "config/CompeteConfig.h"
#include "config/WeekWindows.h"
#include "screens/pvp/OpponentBoard.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The weekly cross-server arena: for a fee the player fights the defensive decks of others, a
/// limited number of times a day, and collects points.
class EntireCompeteLayer : public ReturnLayer {
 public:
  EntireCompeteLayer() : ReturnLayer(LayerId::EntireCompete, LayerId::Conquest) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void sendGetCompetePlayers();
  void refresh();
  void refreshDesc();
  void execTime(float dt);
  void checkDegDeckEmpty();

  void onClickJoin();
  void onJoinConfirm();
  void onClickFight(int opponent);
  void onClickDefensive();

  WindowTurn window_;                      // as of the last request
  std::optional<EntireCompeteMode> mode_;  // that of the last reply, if the tables know it
  OpponentBoard* board_ = nullptr;         // a child
  Elements visit_;                         // what is rebuilt on each entry
  PopupSlot<Node> defence_;
};

}  // namespace kelvara
