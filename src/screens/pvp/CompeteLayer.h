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
  /// Restarts the countdown to the next list, and fetches one now except while the player is
  /// leaving (perhaps to fight one of these opponents), while the defensive deck is open, or while
  /// a message is shown (which may say that no reply came).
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

  /// Known from the first reply on.
  CompeteMode mode_{.pp = 0, .specialpp = 0, .enddayhour = 0};
  bool modeKnown_ = false, cooldownOver_ = false, joined_ = false;
  int ticks_ = 0;                   // seconds since the last list, while joined
  OpponentBoard* board_ = nullptr;  // a child
  Elements visit_;                  // what is rebuilt on each entry
  PopupSlot<Node> defence_;
};

}  // namespace kelvara
