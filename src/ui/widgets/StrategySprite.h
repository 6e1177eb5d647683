#pragma once

#include "model/Items.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

/// The picture of a strategy, with its level; id 0 is an empty slot. Its anchor is its centre.
class StrategySprite : public MarkedIcon {
 public:
  enum Style : int { Panel, Icon };  // a row of the strategy list, or a small square

  static StrategySprite* create(const Strategy& strategy, int style) {
    return make<StrategySprite>(strategy, style);
  }
  bool init(const Strategy& strategy, int style);

  /// See `DisableReason`. A disabled strategy still sends long presses, but no clicks.
  void setStrategyEnabled(bool enabled, int32_t reason = 0);
  void setStrategyIndeck(bool inDeck) { showInDeck(inDeck); }

  const Strategy& strategy() const { return strategy_; }

 private:
  void showSlotLock(int32_t level);

  Strategy strategy_;
  Node* lockTag_ = nullptr;  // a child
};

/// Pieces of a strategy. They have no picture.
class StrategyPieceSprite : public StrategySprite {
 public:
  static StrategyPieceSprite* create(const StrategyPiece& piece) {
    return make<StrategyPieceSprite>(piece);
  }
  bool init(const StrategyPiece& piece) {
    piece_ = piece;
    return true;
  }

  const StrategyPiece& piece() const { return piece_; }

 private:
  StrategyPiece piece_;
};

}  // namespace kelvara
