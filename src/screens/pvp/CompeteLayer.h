#pragma once

#include "config/CompeteConfig.h"
#include "model/ModeInfo.h"
#include "screens/pvp/OpponentBoard.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The daily arena: the player joins the mode that the server runs, and challenges one of three
/// opponents whenever the cooldown is over.
class CompeteLayer : public ReturnLayer {
 public:
  CompeteLayer() : ReturnLayer(LayerId::Compete, LayerId::Conquest) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void sendGetCompetePlayers();
  /// Begins the wait for the next list anew. Nothing is asked for while the player leaves, who has
  /// perhaps chosen an opponent, or while a message is open, which may be that no reply came.
  void renewOpponents();
  void onWebCompeteInfo(int32_t type, const DailyRankInfo& reply);
  void refresh();
  void refreshDesc();
  void showJoinButton();
  void execTime(float dt);
  void checkDegDeckEmpty();

  void onClickStart();
  void onClickFight(int opponent);
  void onClickRefresh();
  void onRefreshConfirm();
  void onClickDefensive();
  /// The ranking or the rewards of this mode.
  void enterModePage(int layer);

  DailyRankInfo& info() const;

  /// The first reply names the mode. Until then nothing is said of it.
  CompeteMode mode_{.pp = 0, .specialpp = 0, .enddayhour = 0};
  bool modeKnown_ = false, cooldownOver_ = false, joined_ = false;
  int ticks_ = 0;                   // while joined, since the last list
  OpponentBoard* board_ = nullptr;  // a child
  Elements visit_;                  // what is built with each entry
  PopupSlot<Node> defence_;
};

}  // namespace kelvara
