#pragma once

#include <functional>

#include "battle/BattlePlayer.h"
#include "engine/SceneFile.h"
#include "screens/battle/CardBattlePlayerInfoPanel.h"

namespace kelvara {

/// What the screen shows of one side besides its cards: the player, the strategy with its
/// cool-down, and the anchors for effects on them.
class PlayerBar {
 public:
  using StrategyTapped = std::function<void(const Strategy&)>;

  /// Adds the bar to `field`, out of sight until `slideIn`, and the anchors to `root`.
  PlayerBar(Node& root, Node& field, bool upper);

  /// `side` must outlive the bar. Without `tapped`, taps on the strategy are ignored.
  void setPlayer(const BattlePlayerInfo& info, const BattlePlayer& side, StrategyTapped tapped);
  void slideIn();
  void updateHP() { panel_->updateHP(side_->getPlayerHP()); }

  /// The new cool-down is shown once the clock has turned.
  void startStrategySandClockEffect();
  void startGlow();
  void endGlow();

  Node* panel() const { return panel_; }
  Node* playerAnchor() const;
  Node* strategyCastAnchor() const;
  Node* heroCastAnchor() const;

 private:
  void endStrategySandClockEffect();

  bool upper_;
  Elements elements_;
  CardBattlePlayerInfoPanel* panel_;
  SceneFile* sandClock_;
  const BattlePlayer* side_ = nullptr;
};

}  // namespace kelvara
