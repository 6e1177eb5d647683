#pragma once

#include "config/StageConfig.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The stage of the guild instance that `BattleLaunch::guildInstanceLevel` names, before a fight.
class GuildInstanceDetailLayer : public ReturnLayer {
 public:
  GuildInstanceDetailLayer() : ReturnLayer(LayerId::GuildInstanceDetail, LayerId::Guild) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void refresh();
  void showStage(const GuildInstanceDetailConfig& stage);
  void showRewards(const GeneralRewards& rewards);
  void exec(float dt);
  void onClickLineup();
  void onClickFight();
  void onClickReset();
  void buyChances();
  /// Fetches today's chances, since those shown may be yesterday's.
  void renew();

  Elements stageElements_;
};

}  // namespace kelvara
