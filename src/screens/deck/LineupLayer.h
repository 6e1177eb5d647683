#pragma once

#include <functional>
#include <optional>

#include "model/BattlePlayerInfo.h"
#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Shows another player's cards and strategy. Its opener removes it.
class LineupLayer : public ModalLayer {
 public:
  /// Without a lineup it shows `ClientInfoManager::enemyLineup`, as that is on entry.
  bool init() { return init(std::nullopt); }
  bool init(std::optional<BattlePlayerInfo> lineup);
  void onEnter() override;
  void onExit() override;

  /// Runs for CLOSE and for a tap beside the panel.
  void setOnCloseCallback(std::function<void()> callback) { close_ = std::move(callback); }
  void setDropGotoEnable(bool enabled) { dropGoto_ = enabled; }

 private:
  void onMask() override;
  void showCards(const std::vector<Card>& cards);
  void showStrategy(const Strategy& strategy);

  std::optional<BattlePlayerInfo> lineup_;
  std::function<void()> close_;
  bool dropGoto_ = true;
  PopupSlot<Node> detail_;
};

}  // namespace kelvara
