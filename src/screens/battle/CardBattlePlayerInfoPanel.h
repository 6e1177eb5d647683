#pragma once

#include <cstdint>

#include "engine/ProgressTimer.h"
#include "model/BattlePlayerInfo.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// The player behind one side of a battle: head, name, level and HP. Hidden until `setPlayerInfo`.
class CardBattlePlayerInfoPanel : public Node {
 public:
  bool init(bool upper);

  /// The bar is full at `player.hp`.
  void setPlayerInfo(const BattlePlayerInfo& player);
  void updateHP(int32_t hp);

 private:
  Elements elements_;
  CLabelNumberHP* number_ = nullptr;
  ProgressTimer* bar_ = nullptr;
  int32_t maxHp_ = 0, hp_ = 0;
};

}  // namespace kelvara
