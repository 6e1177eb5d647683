#pragma once

#include <functional>

#include "model/BattlePlayerInfo.h"
#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Shows another player's cards and strategy. Its opener removes it.
class LineupLayer : public ModalLayer {
 public:
  static LineupLayer* create(const BattlePlayerInfo& lineup) { return make<LineupLayer>(lineup); }
  /// Of the player's `enemyLineup`.
  bool init();
  bool init(const BattlePlayerInfo& lineup);
  void onExit() override;

  /// Runs for CLOSE and for a tap beside the panel.
  void setOnCloseCallback(std::function<void()> callback) { close_ = std::move(callback); }

 private:
  void onMask() override;
  void showCards(const std::vector<Card>& cards);
  void showStrategy(const Strategy& strategy);

  std::function<void()> close_;
  PopupSlot<Node> detail_;
};

}  // namespace kelvara
