#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

struct BattleRecordKind;

/// The player's last battles in an arena, fetched on every entry. Only those since
/// `CommonConfig::ReplayBlockTime` can be watched.
class BattleRecordLayer : public ReturnLayer {
 public:
  explicit BattleRecordLayer(const BattleRecordKind& kind);
  bool init() override;
  void onEnter() override;

 private:
  const BattleRecordKind& kind_;
};

struct CompeteReplayLayer : BattleRecordLayer {
  CompeteReplayLayer();
};

struct EntireCompeteReplayLayer : BattleRecordLayer {
  EntireCompeteReplayLayer();
};

}  // namespace kelvara
