#pragma once

#include <map>

#include "config/StageConfig.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The drops that a stage shows, by slot. There are four slots to a row, and those of
/// `rewardDisplay2` start in the second row at the earliest. Gold and experience are left out.
std::map<int, GeneralRewardInfo> dropSlots(const VipLevelBaseInfo& stage);

/// One VIP stage before its battle: when it is open, what it costs and what it drops.
class VipLevelDetailLayer : public ReturnLayer {
 public:
  VipLevelDetailLayer() : ReturnLayer(LayerId::VipLevelDetail, LayerId::VipLevel) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// The id of the stage.
  void setParam(const ScreenParam& stage) override;

 private:
  void showUI();
  void showChances();
  void showDrops(const VipLevelBaseInfo& stage);
  void exec(float dt);
  void onClickLineup();
  void onClickFight();

  /// Null for an id that the table lacks: such a stage is closed.
  const VipLevelBaseInfo* stage() const;
  int32_t chancesUsed() const;

  int32_t stageId_ = 0;
  Elements stageElements_;  // built for each visit
};

}  // namespace kelvara
